declare module '../school' {
  interface School {
    /** What each salesperson is to sell, by staff id. */
    salesTargets: Map<number, number>
    /** The figures that each reader of the daily report keeps an eye on. */
    dailyBoards: Map<number, string[]>
  }
}
export {}
