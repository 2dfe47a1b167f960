import type { Period } from '@/controls/figures/periods'
import { findRates } from '@/homeschool/data'
import { variant } from '@/shell/operation'

export const findAttendance = variant<
  Period & { orgIds: string; options: string[]; coachmanId: number | ''; renewId: number | '' }
>()(findRates, { answer: { 应出勤人次: 0, 实际出勤人次: 0, 学员出勤率: 0 } })
