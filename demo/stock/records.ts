declare module '../school' {
  interface School {
    warehouses: Warehouse[]
    goods: Goods[]
    stockLines: StockLine[]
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
  /** Size or colour; empty where there is only one. */
  format: string
  price: number
  minPrice: number
  costPrice: number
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
  /** 0 awaits its review, 1 holds, -1 refused, 2 is on its way, 3 void. Only what holds counts. */
  state: 0 | 1 | -1 | 2 | 3
  goodsId: number
  warehouseId: number
  /** The other side, when goods move between campuses. */
  otherWarehouseId?: number
  /** Pieces: less than none when they leave. */
  amount: number
  unitPrice: number
  /** The order that it was sold with, or given back from. */
  orderId?: number
  creatorId: number
  createTime: string
  verifierId?: number
  verifyTime?: string
  remark: string
}
