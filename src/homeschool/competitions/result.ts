import { parseList } from '@/controls/lists/parseList'

export const newResult = () => ({
  /** 0 an award, 1 none, -1 not said. */
  sexactive: 0,
  /** The score of a star assessment. */
  com_grade: '',
  achievement: '',
  get_award_img: '',
})

export type Result = ReturnType<typeof newResult>

/** Only star assessments have a score. */
export function wrongWith({ sexactive, com_grade }: Result, isCompetition: boolean): string | undefined {
  if (sexactive < 0) return isCompetition ? '请选择获奖情况' : '请选择是否获奖'
  if (isCompetition) return undefined
  if (!sexactive && !com_grade) return '比赛成绩不能为空'
  return /^\+?[1-9]\d*$/.test(com_grade) ? undefined : '比赛成绩格式不正确'
}

/** Results without a picture are stored with an empty path. */
export const picturesOf = (imgjson: string) => parseList<string>(imgjson).filter(Boolean)
