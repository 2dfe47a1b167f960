import type { Customer } from '../customers/records'
import { pick, times } from '../made'
import type { Seeds } from '../school'
import { time } from '../time'
import type { GiftBagOrder } from './records'

const makeGiftBagOrders = (customers: Customer[]): GiftBagOrder[] =>
  customers.flatMap(({ id: studentId }, place) =>
    times(place % 3 === 1 ? 1 + ((place * 7) % 12) : 0, (row) => ({
      id: 15001 + place * 12 + row,
      studentId,
      giftBagName: pick(['暑期体验礼包（含3节体验课与美术工具箱）', '秋季拼团礼包', '亲子活动门票'], row),
      wxOrderId: row % 4 === 3 ? '' : `42000${String(place * 7919 + row * 31).padStart(12, '0')}`,
      wxPayMoney: pick([99, 19.9, 38], row),
      refundMoney: row === 2 ? 38 : 0,
      isArtificial: 0 as const,
      payTime: row % 4 === 3 ? '' : time(-4 - row * 11, '20:18'),
      checkStatus: pick([1, 4, 2, 0], row),
    })),
  )

export default {
  giftBagOrders: ({ customers }) => makeGiftBagOrders(customers),
} satisfies Seeds
