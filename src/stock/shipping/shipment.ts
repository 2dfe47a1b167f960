/** What pages say about goods that are sent to their buyers. */
import type { ShipmentOrder } from './operations'

/** Reads a text whose characters may stand as "\u4e2d" or "\20". */
export const decodeUnicode = (text: string) =>
  text
    .replaceAll('\\', '%')
    .replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, unit: string | undefined, byte: string) =>
      String.fromCharCode(parseInt(unit ?? byte, 16)),
    )

/** Its goods cannot leave before somebody has reviewed their bill. */
export const awaitsReview = ({ status, verify_status }: ShipmentOrder) => status === 1 && verify_status === 0

export function stateOf(order: ShipmentOrder): { text: string; color: string } | undefined {
  if (awaitsReview(order)) return { text: '待审核', color: 'var(--warn)' }
  return [
    { text: '待发货', color: 'var(--brand)' },
    { text: '待出库', color: 'var(--brand)' },
    { text: '已发货', color: 'var(--info)' },
    { text: '已完成', color: 'var(--good)' },
  ][order.status]
}

const refunds: Partial<Record<number, string>> = { 0: '已发货退款', 2: '未发货退款' }
/** Whether the buyer gets his money back, and for what. */
export const refundOf = ({ status, tk }: ShipmentOrder) => (status >= 2 ? refunds[tk ?? -1] : undefined)
