declare module '../school' {
  interface School {
    warehouses: Warehouse[]
    goods: Goods[]
    goodsTypes: { id: number; name: string }[]
    /** Below how many pieces the school wants to be warned. */
    stockWarn: number
    stockLines: StockLine[]
    goodsRequests: GoodsRequest[]
  }
}

export interface Warehouse {
  id: number
  orgId: number
  name: string
}

/** Goods that the school buys and sells, one record for each of their formats. */
export interface Goods {
  id: number
  name: string
  typeName: string
  /** Size or colour, as lines of stock and orders name it; empty where there is only one. */
  format: string
  /** The same with what each value is of: "颜色:蓝色,尺码:110cm". */
  pairs: string
  price: number
  minPrice: number
  costPrice: number
  isOnSale: boolean
  mayBeGift: boolean
  /** What it was called before: name and format, as old orders still have them. */
  formerly?: string[]
  /** Only old lines still name it. */
  isDeleted?: boolean
}

/**
 * Goods that came into a warehouse or left it. What lies there is the sum of its lines. Those with one `documentId` were
 * written down together.
 */
export interface StockLine {
  id: number
  documentId: number
  /** 0 bought, 1 taken out, 2 counted, 5 sold, 6 sent to another campus, 7 received from one; 8 and 9 the same on request. */
  kind: 0 | 1 | 2 | 5 | 6 | 7 | 8 | 9
  /** 0 awaits its review, 1 holds, -1 refused, 2 is on its way to another campus, 3 void. */
  state: 0 | 1 | -1 | 2 | 3
  goodsId: number
  warehouseId: number
  /** The other side, when goods move between campuses. */
  otherWarehouseId?: number
  /** Pieces: less than none when they leave. */
  amount: number
  unitPrice: number
  /** Of goods bought: what they are to be sold for, and who delivered them. */
  salePrice?: number
  supplierId?: number
  /** The order that it was sold with, given back from, or bought for because it had run short. */
  orderId?: number
  /** The sale for which it was bought. */
  shortageId?: number
  /** The day that its document names. */
  day?: string
  /** How many lay there when it was written down. */
  before?: number
  creatorId: number
  createTime: string
  verifierId?: number
  verifyTime?: string
  /** Why it was refused. */
  opinion?: string
  remark: string
}

/** One campus asks another for goods. */
export interface GoodsRequest {
  id: number
  /** Who asks, and who is to send. */
  warehouseId: number
  supplierId: number
  /** 0 awaits the review of who asks, 2 that of who sends, 1 sent, -2 sent in part, -1 refused. */
  state: 0 | 1 | 2 | -1 | -2
  /** Who was to send the goods has refused them. */
  isDeclined?: boolean
  lines: RequestedGoods[]
  remark: string
  /** What the supplier has said about it. */
  opinion?: string
  /** The day that the request names. */
  day?: string
  reviewerId: number
  creatorId: number
  createTime: string
}

export interface RequestedGoods {
  id: number
  goodsId: number
  count: number
  state: 0 | 1 | 2 | -1
  /** What the supplier had of it when it was sent. */
  before?: number
}
