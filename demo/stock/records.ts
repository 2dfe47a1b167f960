declare module '../school' {
  interface School {
    stock: StockAmount[]
  }
}

/** How many pieces of some goods a campus has in stock. Less than none: they are owed to buyers. */
export interface StockAmount {
  orgId: number
  product_name: string
  /** Size or colour; empty where there is only one. */
  product_format: string
  amount: number
}
