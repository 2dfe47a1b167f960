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

export function returnPoints(school: School, cardId: number, points: number, given: number): void {
  cardOf(school, cardId).giftIntegral += given
  school.cardRecords.unshift({
    ...{ cardId, source: '退课', resourceType: 3, msg: '退课退回积分' },
    ...{ rechargeIntegral: 0, consumeIntegral: 0, returnIntegral: points },
    createTime: now(),
  })
}
