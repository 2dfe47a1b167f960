declare module '../school' {
  interface School {
    qrPayments: QrPayment[]
  }
}

/** A payment that the QR service waits for. */
export interface QrPayment {
  payId: number
  orderId: number
  /** How often the app has asked whether it is paid. */
  asked: number
}
