/** What may be paid on an order that owes money. */
export function faultInTopUp(amount: number | '', owed: number): string | undefined {
  if (!amount) return '补交金额必须大于0'
  return amount > owed ? `补交金额不能超过欠款金额${owed}元` : undefined
}

/** What a top-up is decided on. */
export const standingOf = ({
  verifyState,
  paymoney,
  arrearsMoney,
}: Record<'verifyState' | 'paymoney' | 'arrearsMoney', number>) => [verifyState, paymoney, arrearsMoney]
