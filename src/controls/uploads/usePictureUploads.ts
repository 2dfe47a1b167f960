/** Pictures that are being stored, one tile each. */
import { reactive, ref } from 'vue'
import { showModal } from '@/platform/prompts'
import { NoAnswer } from '@/platform/requests'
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

/** Where pictures are kept that do not go the usual way. */
export interface PictureStorage {
  /** Gives the path under which a picture is kept. */
  put: (file: File, onProgress: (percent: number) => void) => Promise<string>
  /** Deletes one that was put there on this visit; any other stays. */
  discard: (path: string) => Promise<unknown>
}

export interface PictureFolder {
  storage?: PictureStorage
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
   * failure, not for every picture. Those that got no answer he may send again: a photo just taken is nowhere else.
   */
  function storeAll(files: File[], take: (paths: string[]) => unknown, folder: PictureFolder = {}): void {
    const { fold, storage, noAnswer = '网路异常，请稍后再试。' } = folder
    const refusals = new Set<string>()
    const lost: File[] = []
    const batch = files.map((file) => reactive<Upload>({ file, address: URL.createObjectURL(file) }))
    uploads.value.push(...batch)

    const storeOne = (upload: Upload) => {
      const onProgress = (percent: number) => (upload.percent = percent)
      const stored = storage
        ? storage.put(upload.file, onProgress)
        : storePicture(upload.file, { fold, onProgress })
      return stored.catch((error: unknown) => {
        if (error instanceof NoAnswer) lost.push(upload.file)
        else refusals.add(failureText(error))
      })
    }
    async function storeBatch() {
      const paths = await Promise.all(batch.map(storeOne))
      uploads.value = uploads.value.filter((upload) => !batch.includes(upload))
      batch.forEach(({ address }) => URL.revokeObjectURL(address))
      take(paths.flatMap((path) => path ?? []))
      for (const content of refusals) void showModal({ title: '错误提示', content })
      if (lost.length) void offerAgain()
      return !refusals.size && !lost.length
    }
    async function offerAgain() {
      const buttons = { showCancel: true, confirmText: '重新上传' }
      if (await showModal({ title: '错误提示', content: noAnswer, ...buttons }))
        storeAll(
          files.filter((file) => lost.includes(file)),
          take,
          folder,
        )
    }
    if (files.length) awaitUpload(storeBatch())
  }

  return { uploads, storeAll }
}
