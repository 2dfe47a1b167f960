/** What a form finds by searching a long list of the server. */
export interface Found {
  id: number
  /** What the form takes over. */
  name: string
  /** What its row reads, when that is something else. */
  shown?: string
  picture?: string
}

export interface SearchPick {
  kind: string
  find: (searchData: string, pageNo: number) => Promise<{ rows: Found[]; count: number }>
}
