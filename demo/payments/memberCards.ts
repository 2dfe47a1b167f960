/** The member cards of the school, and the points on them. */
import { $parseNumber } from '../../src/shell/numbers'
import { Refused, type School } from '../school'
import { now } from '../time'
import type { MemberCard } from './records'

const describe = ({ cardRecords }: School, { studentId: _, ...card }: MemberCard) => ({
  ...card,
  integral: $parseNumber(
    cardRecords
      .filter(({ cardId }) => cardId === card.id)
      .reduce((sum, { resourceType, rechargeIntegral, consumeIntegral, returnIntegral }) => {
        const moved = [0, rechargeIntegral, consumeIntegral, returnIntegral][resourceType] ?? 0
        return sum + moved
      }, 0),
  ),
})

export const cardsOf = (school: School, studentId: number) =>
  school.memberCards.filter((card) => card.studentId === studentId).map((card) => describe(school, card))

export function cardOf({ memberCards }: School, id: string | number, studentId?: number): MemberCard {
  const card = memberCards.find((one) => one.id === Number(id))
  if (!card || (studentId && card.studentId !== studentId)) throw new Refused('会员卡不存在')
  return card
}

/** Takes points off a card: those that were paid for before those that were given. Gives how many of each. */
export function takePoints(school: School, { id, points }: { id: number; points: number }) {
  const card = cardOf(school, id)
  const { integral, giftIntegral } = describe(school, card)
  if (points > integral + giftIntegral) throw new Refused('会员卡积分不足')
  const taken = { integral: Math.min(points, integral), giftIntegral: 0 }
  taken.giftIntegral = $parseNumber(points - taken.integral)
  card.giftIntegral = $parseNumber(giftIntegral - taken.giftIntegral)
  school.cardRecords.unshift({
    cardId: id,
    source: '报名缴费',
    resourceType: 2,
    msg: '订单支付抵扣积分',
    rechargeIntegral: 0,
    consumeIntegral: -taken.integral,
    returnIntegral: 0,
    createTime: now(),
  })
  return taken
}

export function returnPoints(
  school: School,
  cardId: number,
  points: number,
  given: number,
  source = '退课',
): void {
  cardOf(school, cardId).giftIntegral += given
  school.cardRecords.unshift({
    cardId,
    source,
    resourceType: 3,
    msg: `${source}退回积分`,
    rechargeIntegral: 0,
    consumeIntegral: 0,
    returnIntegral: points,
    createTime: now(),
  })
}
