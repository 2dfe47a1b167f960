/** The sides of the analysis, in the order of their tabs. */
import { loadAttendance, loadMonths } from './attendance'
import type { Side } from './blocks'
import { loadBuyers } from './buyers'
import { loadLeads } from './leads'
import { loadProfile } from './profile'

export const sides: readonly Side[] = [
  { code: 0, text: '准客户', author: '准客户分析', parts: [loadLeads] },
  { code: 1, text: '成交客户', author: '成交客户分析', parts: [loadBuyers] },
  { code: 2, text: '学员出勤', author: '学员出勤分析', parts: [loadAttendance, loadMonths] },
  { code: 3, text: '学员画像', author: '学员画像分析', heading: '学员画像分析', parts: [loadProfile] },
]
