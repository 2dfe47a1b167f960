declare module '@/platform/page' {
  interface PageOffers {
    /** The orders of the page were decided on: the new state, and the reason of a refusal. */
    changeVerifyState: (verifyState: number, refuseText?: string) => unknown
    /** Nothing is left to decide. */
    closeBtn: () => unknown
  }
}

export {}
