declare module '../school' {
  interface School {
    /** What each salesperson is to sell, by staff id. */
    salesTargets: Map<number, number>
  }
}
export {}
