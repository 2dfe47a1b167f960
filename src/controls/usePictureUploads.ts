import { reactive, ref } from 'vue'
import { showModal } from '@/platform/prompts'
import { failureText } from '@/shell/operation'
import { storePicture } from '@/shell/pictures'

interface Upload {
  file: File
  percent: number
}

/** Stores pictures side by side. `uploads` are those under way, with their progress. */
export function usePictureUploads() {
  const uploads = ref<Upload[]>([])

  /**
   * Gives the stored paths in the order in which the pictures were chosen, and whether all could be stored. The user
   * is told once of each kind of failure, not for every picture.
   */
  async function storeAll(files: File[], fold?: string) {
    const failures = new Set<string>()
    const batch = files.map((file): Upload => reactive({ file, percent: 0 }))
    uploads.value.push(...batch)
    const stored = await Promise.all(
      batch.map((upload) =>
        storePicture(upload.file, { fold, onProgress: (percent) => (upload.percent = percent) }).catch(
          (error: unknown) => void failures.add(failureText(error, '网路异常，请稍后再试。')),
        ),
      ),
    ).finally(() => (uploads.value = uploads.value.filter((upload) => !batch.includes(upload))))
    for (const content of failures) void showModal({ title: '错误提示', content })
    return { paths: stored.flatMap((path) => path ?? []), whole: !failures.size }
  }

  return { uploads, storeAll }
}
