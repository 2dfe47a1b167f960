import type { VipCardRecord } from '../../src/payments/memberCard/operations'

declare module '../school' {
  interface School {
    qrPayments: QrPayment[]
    cardRecords: CardRecord[]
  }
}

/** A payment that the QR service waits for. */
export interface QrPayment {
  payId: number
  /** The payment of an order that it is to bring. */
  recordId: number
  /** How often the app has asked whether it is paid. */
  asked: number
}

export interface CardRecord extends VipCardRecord {
  cardId: number
}
