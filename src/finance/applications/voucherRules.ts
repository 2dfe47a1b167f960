/** Which business and which items a voucher may be about, by its subject. */
export const voucherRules: Partial<Record<number, { businesses: number[]; items: number[] }>> = {
  1: { businesses: [0, 1, 2, 4, 10, 14, 15, 12], items: [0, 1, 2, 3, 4] },
  2: { businesses: [9, 11, 12], items: [0, 1, 2, 4] },
  5: { businesses: [7, 8, 12], items: [0, 1, 2, 4] },
  6: { businesses: [5, 6, 12], items: [4] },
}
