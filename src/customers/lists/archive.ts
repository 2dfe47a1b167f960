import { $getActiveAuthors } from '@/shell/session'

const codes: Record<string, number> = { '学员档案-我的': 0, '学员档案-下级': 1, '学员档案-全部': 2 }

/** What the active role may see of the student archive, as the server is told it. */
export const archiveRights = () =>
  ($getActiveAuthors() ?? []).flatMap((author) => codes[author] ?? []).join(',')
