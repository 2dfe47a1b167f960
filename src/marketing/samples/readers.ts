/** Sample classes whose members may be allowed to read an article. */
export const classes = [
  { name: '星河湾教学组', size: 4 },
  { name: '滨江教学组', size: 4 },
  { name: '顾问组', size: 15 },
  { name: '大学城教学组', size: 4 },
].map(({ name, size }, place) => ({
  name,
  members: Array.from({ length: size }, (_, at) => ({
    id: place * 100 + at,
    name: `${[...'王李张刘陈杨黄赵吴周徐孙马朱胡'][at]}老师`,
    campus: ['星河湾校区', '滨江校区', '大学城校区'][place % 3]!,
  })),
}))

export interface Readers {
  onlySome: boolean
  /** The classes that are highlighted, by their names. */
  lit: string[]
  members: number[]
}
export const nobody = (): Readers => ({ onlySome: false, lit: [], members: [] })

/** Takes some out of a list when all of them are in it, and else puts in those that are missing. */
export function toggleAll<T>(list: readonly T[], some: readonly T[]): T[] {
  const others = list.filter((one) => !some.includes(one))
  return some.every((one) => list.includes(one)) ? others : [...others, ...some]
}
