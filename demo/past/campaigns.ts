/** What is sold online in the course of a day. */
import type { Customer } from '../customers/records'
import { buy, buyTogether } from '../marketing/sales'
import type { School } from '../school'
import type { Chance } from './chance'

/**
 * Whoever came through a campaign that day bought something there; some of the others do too, alone or together. `latest` is
 * the last moment of the day that is over.
 */
export function sellOnline(
  school: School,
  { between, happens, of }: Chance,
  day: string,
  known: Customer[],
  { latest, isToday }: { latest: string; isToday: boolean },
): void {
  const { campaigns, giftBagOrders: orders } = school
  const alone = campaigns.filter(({ teamSize }) => !teamSize)
  const together = campaigns.filter(({ teamSize }) => teamSize)
  const sometime = () => {
    const moment = `${day} ${between(10, 20)}:${between(10, 59)}:00`
    return moment < latest ? moment : latest
  }
  const isNew = ({ customerSource, createTime }: Customer) =>
    customerSource === '线上活动' && createTime.startsWith(day)

  for (const { orgId } of school.campuses) {
    const here = known.filter(({ org_id }) => org_id === orgId)
    if (!here.length) continue
    const came = here.filter(isNew)
    for (const one of came) buy(orders, of(alone), one, sometime())
    if (isToday || happens(0.3)) buy(orders, of(alone), of(here), sometime())
    if (!isToday && !happens(0.25)) continue
    const buyers = new Set([...came, ...Array.from({ length: between(1, 4) }, () => of(here))])
    buyTogether(orders, of(together), [...buyers], sometime(), !isToday)
  }
}
