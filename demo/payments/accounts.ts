/** Where the school keeps its money. */
import { qrPicture } from '../school'

export const accounts = [
  { id: 1, name: '基本户', uploadImg: '' },
  { id: 2, name: '星河湾校区现金', uploadImg: '' },
  { id: 3, name: '对公转账户', uploadImg: qrPicture('https://example.com/account/3') },
]

/** Its money comes by QR code, so nobody notes it down. */
export const onlineAccount = { id: 9, name: '线上统一支付', uploadImg: '' }

export const accountName = (id: number) =>
  [...accounts, onlineAccount].find((one) => one.id === id)?.name ?? ''
