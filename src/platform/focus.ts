/** For whoever uses a keyboard or a screen reader: what lies over the page has the focus, keeps it, and gives it back. */
import { onBeforeUnmount, onMounted, type Ref } from 'vue'

const reachable = 'button:not(:disabled), a[href], input:not(:disabled), textarea, select, [tabindex="0"]'

/** The element of a dialog, for as long as its component is there. `first` is what an Enter means to press. */
export function useDialogFocus(
  dialog: Readonly<Ref<HTMLElement | null>>,
  first: Readonly<Ref<HTMLElement | null>> = dialog,
): void {
  let before: Element | null = null

  /** From the last thing that can be reached on to the first. */
  function turnRound(event: KeyboardEvent) {
    if (event.key !== 'Tab') return
    const things = [...dialog.value!.querySelectorAll<HTMLElement>(reachable)]
    const [end, start] = event.shiftKey ? [things[0], things.at(-1)] : [things.at(-1), things[0]]
    if (document.activeElement !== end && document.activeElement !== dialog.value) return
    event.preventDefault()
    start?.focus()
  }

  onMounted(() => {
    before = document.activeElement
    const element = dialog.value
    if (!element) return
    element.tabIndex = -1
    element.addEventListener('keydown', turnRound)
    if (!element.contains(before)) first.value?.focus({ preventScroll: true })
  })
  onBeforeUnmount(() => {
    // Whoever has gone on to something else stays there.
    const isLost = document.activeElement === document.body || dialog.value?.contains(document.activeElement)
    if (isLost && before instanceof HTMLElement) before.focus({ preventScroll: true })
  })
}
