/** The plan that the scheduling page makes or changes, its preview, and the lessons that come of it. */
import { computed, reactive, ref } from 'vue'
import { attempts } from '@/controls/forms/attempt'
import { useLoad } from '@/controls/page/useLoad'
import { onShow, usePage } from '@/platform/page'
import { hideMask, showMask, showModal, showToast } from '@/platform/prompts'
import { breathe, oneAtATime } from '@/platform/turns'
import { change } from '@/shell/change'
import { changedData } from '@/shell/changedData'
import { today } from '@/shell/days'
import { $parseNumber } from '@/shell/numbers'
import { $getActiveOrg } from '@/shell/session'
import { noAnswer, tellLesson } from '../lessons/operations'
import {
  countClassLessons,
  countCourseLessons,
  findOpenClasses,
  findPlan,
  findPlannedStudents,
  makeLessons,
  previewPlan,
  type CampusCourse,
  type PlannedClass,
  type Preview,
} from './operations'
import type { ClassTimeSlot, PlannedCourse, SchedulePlan } from './plan'

const nobody = { id: 0, name: '' }
const emptyPreview: Preview = { dateList: [], errorList: [], date2data: [] }

/** What belongs to the course or class of a plan, and goes with it. */
const emptySource = () => ({
  forClass: false,
  class_id: 0,
  class_name: '',
  campus: nobody,
  teacher: nobody,
  room: nobody,
  capacity: undefined as number | undefined,
  courses: [] as PlannedCourse[],
  students: [] as object[],
  assistants: [] as unknown[],
  timeList: [] as ClassTimeSlot[],
  /** Who teaches the slots that are added to a class, once it is not its own teacher. */
  slotTeacher: undefined as { id: number; name: string } | undefined,
})

export function usePlan() {
  const { query, back } = usePage()
  const commandId = Number(query.commandId ?? 0)

  const plan = reactive({
    ...emptySource(),
    /** Without an id nobody ever chose one. */
    location: { name: '' } as { id?: number; name: string },
    /** The weekdays and the time of the slots that were added last. */
    slotDays: [] as number[],
    slotTime: undefined as string | undefined,
    scheduleType: 0,
    date: today(),
    endDate: today(),
    count: 1 as number | '',
    remark: '',
    isHoliday: 0,
    open_make_appointment: 0,
    open_no_student: 0,
  })

  const preview = useLoad(async () => {
    if (!plan.timeList.length) return emptyPreview
    // The tap that left the number of lessons still has its button to reach.
    await breathe()
    showMask('刷新排课列表')
    const found = await previewPlan({
      isHoliday: plan.isHoliday,
      startDate: plan.date,
      endDate: plan.endDate,
      scheduleType: plan.scheduleType,
      sectionNumber: plan.count || 1,
      data: plan.timeList,
      commandId,
    }).finally(hideMask)
    // The question that may follow stands in the middle.
    showToast('排课预览刷新成功', { position: 'bottom' })
    return found
  }, noAnswer)
  preview.data = emptyPreview

  /** Brings the preview up to date. Without one nothing can be planned, so the user hears why there is none. */
  async function refresh(): Promise<boolean> {
    if (plan.count === '') return showModal({ content: '请输入合法的排课节数' }).then(() => false)
    await preview.reload()
    if (preview.failure) await showModal({ content: preview.failure })
    return !preview.failure
  }
  onShow(() => {
    if (plan.isHoliday && plan.timeList.length) void refresh()
  })
  const lastDay = computed(() => preview.data?.date2data.at(-1)?.name ?? '')

  function takeCourse({ id, name, orgId, orgName, class_duration }: CampusCourse) {
    change(plan, {
      ...emptySource(),
      campus: { id: orgId, name: orgName },
      room: { id: 0, name: '不限场地' },
      courses: [{ course_id: id, course_name: name, class_duration, class_hour: 1 }],
    })
    preview.data = emptyPreview
  }

  /** Nothing of the class holds before its students are there. */
  async function fillFrom(room: PlannedClass, courses: Omit<PlannedCourse, 'class_hour'>[]) {
    const { data: students } = await findPlannedStudents({ class_id: room.id, course_id: '' })
    change(plan, {
      ...emptySource(),
      forClass: true,
      class_id: room.id,
      class_name: room.class_name,
      campus: { id: room.sys_org_id, name: room.sys_org_name },
      teacher: { id: room.class_adviser_id, name: room.class_adviser },
      room: { id: room.room_id, name: room.room_name },
      capacity: room.class_capacity,
      courses: courses.map((course) => ({ ...course, class_hour: 1 })),
      students,
      assistants: JSON.parse(room.assistant_json || '[]') as unknown[],
      open_make_appointment: room.open_make_appointment,
    })
    preview.data = emptyPreview
  }

  const attempt = attempts()
  const takeClass = (...source: Parameters<typeof fillFrom>) =>
    attempt(() => fillFrom(...source), { mask: '加载中', tell: tellLesson })

  /** Fills the page with what it was opened for: a class and its course, or a plan to change. */
  const opening = useLoad(async () => {
    if (!query.data && !commandId) return
    const classes = (
      await findOpenClasses({
        ...{ sys_org_id: 0, course_id: 0, class_status: 0 },
        orgIds: $getActiveOrg().orgId,
        course_name: '',
        class_name: '',
      })
    ).data
    /** A class that has finished, or is not of these campuses, is not there to be planned. */
    async function take(classId: number, courseIds: number[]) {
      const room = classes.find(({ id }) => id === classId)
      if (!room) return void (plan.forClass = true)
      await fillFrom(
        room,
        room.courseList.filter(({ course_id }) => courseIds.includes(course_id)),
      )
    }
    if (query.data) {
      const [classId, courseId] = query.data.split('__').map(Number)
      return take(classId!, [courseId!])
    }
    const { data } = await findPlan({ id: commandId })
    if (data.schedule_type !== 0) return
    const made = JSON.parse(data.schedule_date || '{}') as Partial<SchedulePlan>
    const courseIds = String(made.course_ids || data.course_id)
    await take(data.class_id, courseIds.split(',').map(Number))
    const slots = JSON.parse(data.class_times || '[]') as ClassTimeSlot[]
    const { teacher } = plan
    change(plan, {
      timeList: slots.map((slot) =>
        slot.teacher_id ? slot : { ...slot, teacher_id: teacher.id, teacher_name: teacher.name },
      ),
      date: data.begin_date.split(' ')[0],
      endDate: made.finish_date ?? today(),
      scheduleType: made.scheduleType ?? 0,
      count: made.course_count ?? 1,
      remark: made.remark ?? '',
      isHoliday: made.skipHoliday ?? 0,
      open_make_appointment: made.open_make_appointment ?? 0,
      open_no_student: made.open_no_student ?? 0,
    })
    void refresh()
  }, noAnswer)
  void opening.reload()

  const planToSend = (): SchedulePlan => ({
    course_ids: plan.forClass ? plan.courses.map(({ course_id }) => course_id).join(',') : '',
    assistants: plan.assistants,
    begin_date: plan.date,
    remark: plan.remark,
    changeScheduleTimeInfos: {},
    classStudents: plan.students,
    classTimes: plan.timeList,
    class_capacity: plan.capacity,
    class_id: plan.class_id,
    class_name: plan.class_name,
    course_count: plan.count || 1,
    finish_date: plan.scheduleType ? plan.endDate : preview.data?.dateList.at(-1),
    open_make_appointment: plan.open_make_appointment,
    open_no_student: plan.open_no_student,
    scheduleType: plan.scheduleType,
    sys_org_id: plan.campus.id,
    sys_org_name: plan.campus.name,
    teacher_id: plan.teacher.id,
    class_teacher: plan.teacher.name,
    course_id: plan.forClass ? '' : (plan.courses[0]?.course_id ?? ''),
    schedule_type: plan.forClass ? '0' : '1',
    course_name: plan.courses.map(({ course_name }) => course_name).join(','),
    skipHoliday: plan.isHoliday,
    commandId,
  })

  const submitting = ref(false)

  /** What keeps the plan from becoming lessons. */
  function obstacle(): string | undefined {
    if (plan.count === '') return '请输入合法的排课节数'
    if (preview.data?.errorList.length) return '排课计划有冲突,详情请点击预览排课'
    if (!plan.timeList.length) return '请添加上课时间'
    // The class of a stored plan may not be there any more.
    if (!plan.courses.length) return '请选择课程'
    return lastDay.value ? undefined : '所选时间内没有可排的课'
  }

  const toSchedule = oneAtATime(async () => {
    // Only a preview of the plan as it stands tells of its conflicts.
    while (preview.loading || preview.failure) if (!(await refresh())) return
    const wrong = obstacle()
    if (wrong) return void (await showModal({ content: wrong }))
    const content = `排课结束日期:${lastDay.value},确认继续排课？`
    if (!(await showModal({ title: '提示', content, showCancel: true }))) return
    submitting.value = true
    await generate().finally(() => (submitting.value = false))
  })

  async function generate() {
    const data = planToSend()
    let counted = { scheduleCount: 0, scheduleHour: 0, batch_number: '' }
    const count = async () => {
      counted = await (plan.forClass ? countClassLessons : countCourseLessons)({ data })
    }
    if (!(await attempt(count, { mask: '排课中...', tell: tellLesson }))) return
    const { scheduleCount, scheduleHour, batch_number } = counted
    const content = `即将排课${scheduleCount}次（${$parseNumber(scheduleHour)}小时），确认排课？`
    if (!(await showModal({ title: '提示', content, showCancel: true }))) return
    let said = ''
    const make = async () => {
      said = (await makeLessons({ batch_number, commandId, commandData: data })).msg
      changedData({ lesson: true, class: plan.class_id || undefined })
    }
    if (await attempt(make, { mask: '排课中...', tell: tellLesson })) {
      await showModal({ content: said })
      await back()
      // What got no answer may have been done: then its lessons are conflicts now.
    } else void refresh()
  }

  return { plan, preview, opening, lastDay, refresh, takeCourse, takeClass, toSchedule, submitting }
}

export type PlanInProgress = ReturnType<typeof usePlan>['plan']
