/** Changes some fields of a record, each to a value of its own kind. */
export const change = <T extends object>(record: T, changed: Partial<NoInfer<T>>): T =>
  Object.assign(record, changed)
