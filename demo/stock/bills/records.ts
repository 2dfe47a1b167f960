declare module '../../school' {
  interface School {
    suppliers: { id: number; name: string }[]
    /** Who is writing a count of a warehouse, by its id. */
    countedBy: Map<number, number>
    shipments: Shipment[]
  }
}

/** Goods that somebody bought online, and that are to be sent to him. */
export interface Shipment {
  id: number
  /** 0 to be sent, 1 waits for its stock-out, 2 sent, 3 done. */
  status: 0 | 1 | 2 | 3
  /** The bill by which its goods leave the shelf. */
  documentId?: number
  warehouseId: number
  buyerId: number
  createTime: string
  goods: { goodsId: number; count: number }[]
  address: string
  company: string
  expressNumber: string
  /** Where the parcel has been, the last place first. */
  way: { status: string; time: string }[]
  /** It is to be paid back: 0 after it was sent, 2 before. */
  refund?: 0 | 2
  isStuck?: boolean
}
