import { reactive, ref } from 'vue'
import { showModal } from '@/platform/prompts'
import { failureText } from '@/shell/operation'
import { storePicture } from '@/shell/pictures'
import { usePageUploads } from './pageUploads'

interface Upload {
  file: File
  /** The address of the picture on this device. */
  address: string
  /** Missing where the system tells of no progress. */
  percent?: number
}

export interface PictureFolder {
  /** Store without a record, in this folder. */
  fold?: string
  /** What the user is told when no answer came. */
  noAnswer?: string
}

/** Stores pictures side by side. `uploads` are those under way; the forms of the page wait for them. */
export function usePictureUploads() {
  const uploads = ref<Upload[]>([])
  const { awaitUpload } = usePageUploads()

  /**
   * Hands over the stored paths in the order in which the pictures were chosen. The user is told once of each kind of
   * failure, not for every picture.
   */
  function storeAll(files: File[], take: (paths: string[]) => unknown, folder: PictureFolder = {}): void {
    const { fold, noAnswer = '网路异常，请稍后再试。' } = folder
    const failures = new Set<string>()
    const batch = files.map((file) => reactive<Upload>({ file, address: URL.createObjectURL(file) }))
    uploads.value.push(...batch)

    const storeOne = (upload: Upload) =>
      storePicture(upload.file, { fold, onProgress: (percent) => (upload.percent = percent) }).catch(
        (error: unknown) => void failures.add(failureText(error, noAnswer)),
      )
    async function storeBatch() {
      const paths = await Promise.all(batch.map(storeOne))
      uploads.value = uploads.value.filter((upload) => !batch.includes(upload))
      batch.forEach(({ address }) => URL.revokeObjectURL(address))
      take(paths.flatMap((path) => path ?? []))
      for (const content of failures) void showModal({ title: '错误提示', content })
      return !failures.size
    }
    if (files.length) awaitUpload(storeBatch())
  }

  return { uploads, storeAll }
}
