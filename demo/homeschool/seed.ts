import { pick } from '../made'
import type { Seeds } from '../school'
import type { Classroom, Lesson } from '../teaching/records'
import { time } from '../time'
import type { CommentTemplate, Evaluation, QuickPhrase } from './records'

const remarks = [
  [5, '今天第一个完成作品，色彩搭配很大胆，继续保持。'],
  [4, '课堂专注度有提升，回家可以多练习基本功。'],
  [5, '主动帮助同学，小组合作很愉快。'],
] as const

const answers = [
  { rating: 5, content: '谢谢老师，孩子回家一直在讲今天的课。' },
  { rating: 4, content: '老师很细心，希望课后能多发几张照片。' },
  { rating: 3, content: '最近几节课下课都晚了十分钟。' },
]

/** Of the last days' students some still wait for their comment. */
const makeEvaluations = (classes: Classroom[], lessons: Lesson[]): Evaluation[] =>
  lessons
    .filter(({ finished }) => finished)
    .flatMap(({ id: lessonId, classId, startTime, away = {} }) =>
      (classes.find(({ id }) => id === classId)?.studentIds ?? [])
        .filter((studentId) => !away[studentId])
        .filter((studentId) => startTime < time(-3, '00:00') || studentId % 3 === 0)
        .map((studentId) => ({ lessonId, studentId })),
    )
    .map(({ lessonId, studentId }, place) => {
      const [rating, content] = pick(remarks, lessonId + studentId)
      const reply = place % 3 ? { ...pick(answers, place) } : undefined
      return { id: 12001 + place, lessonId, studentId, rating, content, reply }
    })

const commentTemplates: CommentTemplate[] = [
  { id: 1, name: '期末总结评价', items: ['知识掌握', '学习习惯', '进步幅度'], scale: 10 },
  { id: 2, name: '默认模板', items: ['课堂专注', '作品完成'], scale: 5 },
]

const phrases = [
  '上课积极举手发言，思路清晰。',
  '能按老师的要求独立完成练习。',
  '今天有些走神，下节课我们一起加油。',
  '和同学相处融洽，乐于分享。',
]

export default {
  evaluations: ({ classes, lessons }) => makeEvaluations(classes, lessons),
  commentTemplates: () => commentTemplates,
  quickPhrases: ({ rows }): QuickPhrase[] =>
    rows
      ? [
          ...phrases.map((words, place) => ({ id: 1 + place, userId: 0, words })),
          { id: 9, userId: 23, words: '记得带上画具和围裙。' },
        ]
      : [],
} satisfies Seeds
