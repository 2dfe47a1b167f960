declare module '@/platform/page' {
  interface PageOffers {
    /** Of the classic enrolment forms: whether the order that they have saved is paid. */
    setPayStatus: (paid: boolean) => void
  }
}

export {}
