import type { PictureStorage } from '@/controls/uploads/usePictureUploads'
import { judge, type OperationSettings } from '@/shell/operation'
import { sendPicture } from '@/shell/pictures'
import { decisionPictureUpload, deleteDecisionPicture, type Attachment } from './operations'

/** Keeps the pictures of a request, for `PictureList`. Later the server wants their keys or their paths. */
export function attachmentStorage(
  upload: OperationSettings<{ bean: Attachment }>,
  remove: (picture: { uuid: string }) => Promise<unknown>,
): PictureStorage & { keyOf: (path: string) => string | undefined } {
  const keys = new Map<string, string>()
  return {
    async put(file, progress) {
      const formData = { fileName: file.name }
      const answer = await sendPicture({ file, url: upload.path, formData, ...progress })
      const { uuid, ossPath } = judge(upload, answer).bean
      keys.set(ossPath, uuid)
      return ossPath
    },
    async discard(path) {
      const uuid = keys.get(path)
      if (uuid) await remove({ uuid })
    },
    keyOf: (path) => keys.get(path),
  }
}

/** For the pictures of a decision or a comment. */
export const decisionPictures = () => attachmentStorage(decisionPictureUpload, deleteDecisionPicture)
