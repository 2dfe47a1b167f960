import { parseList } from '@/controls/lists/parseList'
import { posterOf } from '@/shell/pictures'
import { $fullImgUrl } from '@/shell/session'
import type { findGrowthForms, GrowthRow } from './operations'

interface Answer {
  type: string
  label: string
  value?: string
}

export interface GrowthEntry {
  key: string
  /** What the editor opens; a record made by a form alone cannot be opened. */
  id?: number
  time: string
  author: string
  type?: string
  text?: string
  /** Answers to a form, which then stand in the place of the text. */
  answers?: Answer[]
  pictures: string[]
  videos: { url: string; poster: string }[]
}

/** Fields that only explain something have no answer. */
const answersOf = ({ form_json }: GrowthRow) =>
  parseList<Answer>(form_json).filter(({ type }) => type !== '说明文本')

export function toEntry(row: GrowthRow): GrowthEntry {
  const kinds = row.mediaTypeStr.split(',')
  const media = row.mediaStr.split(',').map($fullImgUrl)
  const ofKind = (kind: string) => media.filter((url, place) => url && kinds[place] === kind)
  return {
    key: `entry${row.id}`,
    id: row.id,
    time: row.creator_time_str,
    author: row.creator_name,
    type: row.filetype_name,
    ...(row.form_id > 0 ? { answers: answersOf(row) } : { text: row.file_content }),
    pictures: ofKind('0'),
    videos: ofKind('1').map((url) => ({ url, poster: posterOf(url) })),
  }
}

type FormRow = Awaited<ReturnType<typeof findGrowthForms>>['Rows'][number]

export const toFormRecord = (row: FormRow): GrowthEntry => ({
  key: `form${row.id}`,
  time: row.creator_time_str,
  author: row.sysUserName,
  text: row.visitRecordMsg,
  pictures: [],
  videos: [],
})
