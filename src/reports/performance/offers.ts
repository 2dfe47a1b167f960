declare module '@/platform/page' {
  interface PageOffers {
    /** Shows a sales target that was saved. */
    changeTargetPerformance: (target: string) => void
  }
}
export {}
