/** What is left of a role's authority names after the choices of its user and the limits of its school group. */
import type { BoardLimits } from './bench'
import type { findBench, SavedChoice } from './operations'

/** The home blocks, by authority name, and what the user calls them. */
export const blocks: Record<string, string> = {
  通知公告: '公告',
  销售看板: '销售看板',
  教练看板: '教务看板',
  校长看板: '校长看板',
  我的喇叭客户: '喇叭客户',
  我的学员: '我的学员',
  今日课表: '今日课表',
  库存管理: '库存管理',
}

/** The names that a saved text lists. One that holds no list counts as none saved. */
export function namesIn(text: string): string[] | undefined {
  try {
    const names: unknown = JSON.parse(text)
    return Array.isArray(names) ? names.map(String) : undefined
  } catch {
    return undefined
  }
}

/** Narrows names to a saved choice while that is switched on; their order stays. */
export function narrowed(names: string[], { opened, workbenchText }: SavedChoice): string[] {
  const chosen = opened ? namesIn(workbenchText) : undefined
  return chosen ? names.filter((name) => chosen.includes(name)) : names
}

/** A limit whose list names nothing allows nothing. */
const limit = (isOn: number, list: string) => (isOn === 1 ? (namesIn(list) ?? []) : undefined)

export function limitsOf(group: Awaited<ReturnType<typeof findBench>>['enterprise']): BoardLimits {
  return {
    management: limit(group.hmBoardAuthor, group.hmBoardItemList),
    sales: limit(group.salesBoardAuthor, group.salesBoardItemList),
    teaching: limit(group.eduBoardAuthor, group.eduBoardItemList),
  }
}
