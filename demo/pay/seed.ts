import type { Seeds } from '../school'
import { date, time } from '../time'

export default {
  /** A teacher asked about one of his last lessons, and was answered. */
  payAppeals: ({ lessons }) => {
    const [lesson] = lessons.filter(({ finished, teacherId }) => finished && teacherId === 23).slice(-3)
    if (!lesson) return []
    const reply = { content: '已核对，本节课酬无误，缺勤学员不计入人数。', time: time(-1, '21:00') }
    return [{ lessonId: lesson.id, content: '实际到课人数多于结算人数', time: time(-1, '19:20'), reply }]
  },
  missingLessons: ({ rows }) =>
    rows
      ? [
          {
            ...{ userId: 23, day: date(-5), start: '18:30', end: '20:00', time: time(-4, '09:10') },
            content: '周末作品展的加课没有排进课表',
            reply: { content: '已补排，请在课程表中查看。', userId: 21, time: time(-3, '10:00') },
          },
        ]
      : [],
} satisfies Seeds
