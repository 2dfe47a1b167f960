import { findPosition } from '@/platform/location'
import { ignoreFailure } from '@/shell/operation'
import { findAddress } from './operations'

/** Where the user is, as texts; all of them empty while that is unknown. */
export const nowhere = { longitude: '', latitude: '', address: '', province: '', city: '', area: '' }

/** Gives the position, with its address where the server knows it; `nowhere` when the phone does not tell. */
export async function locate(): Promise<typeof nowhere> {
  const point = await findPosition().catch(() => undefined)
  if (!point) return nowhere
  const place = { ...nowhere, longitude: String(point.longitude), latitude: String(point.latitude) }
  const found = await findAddress(point).catch(ignoreFailure)
  if (!found) return place
  const { country, province, city, district, street, streetNum } = found
  const address = [country, province, city, district, street, streetNum].join('')
  return { ...place, province, city, area: district, address }
}
