/** Where the school keeps its money. */
export const accounts = [
  { id: 1, name: '基本户' },
  { id: 2, name: '星河湾校区现金' },
  { id: 3, name: '对公转账户' },
]

export const accountName = (id: number) => accounts.find((one) => one.id === id)?.name ?? ''
