/** Choosing a member card of a student. */
import { pickRow } from '@/controls/pickers/pickRow'

interface MemberCard {
  id: number
  levelName: string
  integral: number
  giftIntegral: number
  discount: number
}

export const vipCardSelect = <C extends MemberCard>(
  cards: readonly C[],
  value?: { id: number },
  title = '请选择VIP卡',
) =>
  pickRow({
    title,
    value: value && { id: value.id },
    placeholder: '',
    emptyText: '暂无会员卡数据',
    missingText: '没有选择VIP卡。',
    endText: '',
    find: async () => ({
      rows: cards.map((card) => ({
        ...card,
        name: card.levelName,
        note: `积分：${card.integral}，赠送积分：${card.giftIntegral}，折扣：${card.discount}折`,
      })),
    }),
  })
