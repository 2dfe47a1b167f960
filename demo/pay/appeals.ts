/** What teachers say against their pay, and which lessons they miss. */
import * as pay from '../../src/pay/lessons/operations'
import { packageOf, worthOf } from '../orders/packages'
import { Refused, reply, type School } from '../school'
import { staffName } from '../shell/people'
import type { Staff } from '../shell/records'
import { attendanceId, hoursTaken, lessonOf } from '../teaching/lessons'
import { date, now } from '../time'

function ownLesson(school: School, { userId }: Staff, id: string) {
  const lesson = lessonOf(school, id)
  if (lesson.teacherId !== userId) throw new Refused('只能申诉自己的课酬')
  return lesson
}

export default [
  reply(pay.findLessonAttendance, ({ school, fields }) => {
    const lesson = lessonOf(school, fields.id)
    return {
      data: lesson.places
        .filter(({ status }) => status >= 0)
        .map((place) => {
          const bought = place.packageId ? packageOf(school, place.packageId) : undefined
          return {
            student_name: school.customers.find(({ id }) => id === place.studentId)?.name,
            student_status: place.status,
            attendance_id: attendanceId(lesson.id, place.studentId),
            teacher_id: lesson.teacherId,
            class_money: (bought ? worthOf(school, bought, hoursTaken(lesson, place)) : 0).toFixed(2),
            package_name: bought?.packageName,
            attannce_staus: place.status ? undefined : place.makeup ? 1 : 0,
          }
        }),
    }
  }),
  reply(pay.appealPay, ({ school, user, fields }) => {
    const lessonId = ownLesson(school, user, fields.id).id
    if (!fields.resaon.trim()) throw new Refused('请输入申诉内容')
    const others = school.payAppeals.filter((one) => one.lessonId !== lessonId)
    school.payAppeals = [...others, { lessonId, content: fields.resaon, time: now() }]
    return { msg: '申诉已提交' }
  }),
  reply(pay.withdrawPayAppeal, ({ school, user, fields }) => {
    const lessonId = ownLesson(school, user, fields.id).id
    const appeal = school.payAppeals.find((one) => one.lessonId === lessonId)
    if (!appeal || appeal.reply) throw new Refused('没有可撤销的申诉')
    school.payAppeals = school.payAppeals.filter((one) => one !== appeal)
    return { msg: '申诉已撤销' }
  }),
  reply(pay.findMissingLessons, ({ school, user }) => ({
    data: school.missingLessons
      .filter(({ userId }) => userId === user.userId)
      .map(({ day, start, end, content, time, reply: answer }) => ({
        date_summary: day,
        start_time_summary: start,
        end_time_summary: end,
        complaint_content: content,
        create_time: time,
        complaint_status: answer ? 2 : 1,
        reply_content: answer?.content,
        reply_time: answer?.time,
        reply_user_name: staffName(school, answer?.userId),
      })),
  })),
  reply(pay.reportMissingLesson, ({ school, user, fields }) => {
    if (fields.date_summary > date()) throw new Refused('只能申诉已上过的课')
    school.missingLessons.unshift({
      userId: user.userId,
      day: fields.date_summary,
      content: fields.content,
      time: now(),
      start: fields.start_time_summary,
      end: fields.end_time_summary,
    })
    return {}
  }),
]
