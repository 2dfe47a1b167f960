import { pick } from '../made'
import type { Seeds } from '../school'
import type { Classroom, Lesson } from '../teaching/records'
import type { Evaluation } from './records'

const remarks = [
  [5, '今天第一个完成作品，色彩搭配很大胆，继续保持。'],
  [4, '课堂专注度有提升，回家可以多练习基本功。'],
  [5, '主动帮助同学，小组合作很愉快。'],
] as const

const makeEvaluations = (classes: Classroom[], lessons: Lesson[]): Evaluation[] =>
  lessons
    .filter(({ finished }) => finished)
    .flatMap(({ id: lessonId, classId, away = {} }) =>
      (classes.find(({ id }) => id === classId)?.studentIds ?? [])
        .filter((studentId) => !away[studentId])
        .map((studentId) => ({ lessonId, studentId })),
    )
    .map(({ lessonId, studentId }, place) => {
      const [rating, content] = pick(remarks, lessonId + studentId)
      return { id: 12001 + place, lessonId, studentId, rating, content }
    })

export default {
  evaluations: ({ classes, lessons }) => makeEvaluations(classes, lessons),
} satisfies Seeds
