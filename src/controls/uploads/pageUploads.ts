/** What a page is storing, for the saves that have to wait for it. */
import { ref, type Ref } from 'vue'
import { usePage, useStaying } from '@/platform/page'
import type { Page } from '@/platform/pageStack'
import { hideMask, showMask } from '@/platform/prompts'

const underWay = new WeakMap<Page, Set<Promise<boolean>>>()

/** What is being stored from this page. Its controls tell of their uploads here, and its forms wait for them. */
export function usePageUploads() {
  const { page } = usePage()
  const uploads = underWay.get(page) ?? new Set()
  underWay.set(page, uploads)
  const staying = useStaying()
  return {
    /**
     * Waits until all is stored. False: something is not, the user knows, and decides whether to save without it; or he has
     * left the page, or closed the panel that waits.
     */
    async allStored(): Promise<boolean> {
      if (!uploads.size) return true
      const isHere = staying()
      showMask('上传中')
      const stored = await Promise.all(uploads).finally(hideMask)
      return !stored.includes(false) && isHere()
    },
    /** The upload gives false when something could not be stored, and has told the user so. */
    awaitUpload(upload: Promise<boolean>): void {
      const settled = upload.catch(() => false)
      uploads.add(settled)
      void settled.then(() => uploads.delete(settled))
    },
  }
}

/**
 * For a panel that can be closed while its pictures are being stored, and opened again: true once they all are. One that
 * is stored later would replace those that were added since.
 */
export function useFormerUploads(): Ref<boolean> {
  const stored = ref(false)
  void usePageUploads()
    .allStored()
    .then(() => (stored.value = true))
  return stored
}
