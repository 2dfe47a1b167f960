declare module '../school' {
  interface School {
    giftBagOrders: GiftBagOrder[]
  }
}

/** An order of a gift bag, bought on the school's mini program. */
export interface GiftBagOrder {
  id: number
  studentId: number
  giftBagName: string
  wxOrderId: string
  wxPayMoney: number
  refundMoney: number
  isArtificial: 0 | 1
  payTime: string
  checkStatus: number
}
