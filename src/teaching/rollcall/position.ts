import { shallowRef } from 'vue'
import { findPosition } from '@/platform/location'
import { ignoreFailure } from '@/shell/operation'
import { findAddress } from './operations'

/** Where the user is, as texts; all of them empty while that is unknown. */
export const nowhere = { longitude: '', latitude: '', address: '', province: '', city: '', area: '' }

/**
 * Asks the phone where the user is: nothing until it has told, `nowhere` when it does not tell. The position counts at
 * once; its address follows when the server has found it.
 */
export function locate() {
  const position = shallowRef<typeof nowhere>()
  async function find() {
    const point = await findPosition().catch(() => undefined)
    position.value = nowhere
    if (!point) return
    position.value = { ...nowhere, longitude: String(point.longitude), latitude: String(point.latitude) }
    const found = await findAddress(point).catch(ignoreFailure)
    if (!found) return
    const { country, province, city, district, street, streetNum } = found
    const address = [country, province, city, district, street, streetNum].join('')
    position.value = { ...position.value, province, city, area: district, address }
  }
  void find()
  return position
}
