/** What somebody says of a request. */
export interface Remark {
  text: string
  /** The paths of stored pictures. */
  pictures: string[]
}

export const noRemark = (): Remark => ({ text: '', pictures: [] })

/** Pictures travel only when there are any. */
export const picturesOf = ({ pictures }: Remark) => (pictures.length ? { imgs: pictures } : {})
