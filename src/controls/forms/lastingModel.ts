/** The model of a control that changes its value after a while. */
import { computed, getCurrentInstance, shallowRef, watch, type Ref } from 'vue'

/**
 * The value of a control that changes it after a while, as when a picture has been stored. It can be read at once, though
 * the host's copy follows only when it is drawn again; and the host hears of a change also when the control is gone, as
 * after its sheet was closed meanwhile.
 */
export function lastingModel<T>(model: Ref<T>, name = 'modelValue') {
  const control = getCurrentInstance()!
  const current = shallowRef(model.value)
  watch(model, (given) => (current.value = given))
  return computed<T>({
    get: () => current.value,
    set(changed) {
      current.value = changed
      if (!control.isUnmounted) model.value = changed
      // An event of a control that is gone reaches nobody.
      else for (const tell of [control.vnode.props?.[`onUpdate:${name}`]].flat()) tell?.(changed)
    },
  })
}
