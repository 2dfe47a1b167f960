import { onBeforeUnmount, ref } from 'vue'

/** Counts whole seconds down to 0. Belongs to the component that uses it, and ends with it. */
export function useCountdown(seconds: number) {
  const left = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(timer)

  function start() {
    stop()
    left.value = seconds
    timer = setInterval(() => {
      if (--left.value <= 0) stop()
    }, 1000)
  }

  onBeforeUnmount(stop)
  return { left, start }
}
