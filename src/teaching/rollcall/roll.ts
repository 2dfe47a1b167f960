/** The roll of one lesson. Each lesson gets its own, so that no answer, however late, can reach another lesson. */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { attempts, inModal, inToast } from '@/controls/forms/attempt'
import { useLoad } from '@/controls/page/useLoad'
import { showModal, showToast } from '@/platform/prompts'
import { oneAtATime } from '@/platform/turns'
import { changedData } from '@/shell/changedData'
import { currentUser, holds } from '@/shell/session'
import {
  checkConsumption,
  consumeLesson,
  findAssistants,
  findLessonDetails,
  findSigninState,
  findSpecialCourses,
  findScheduledStudents,
  type AttendanceRecord,
  type RollcallLesson,
  type SpecialCourse,
} from './operations'
import type { nowhere } from './position'
import { studentSources } from './studentSources'
import { teachingContent } from './teachingContent'

export interface RollHost {
  /** What must be there before a lesson is counted, as the user is told it. */
  checkContent: (content: { text: string; pictures: string[] }) => string | undefined
  position: () => typeof nowhere
  allStored: () => Promise<boolean>
}

export const isOpen = ({ attendance_id }: AttendanceRecord) => !attendance_id

export function openRoll(lesson: RollcallLesson, host: RollHost) {
  const schedule_id = lesson.id
  const ofLesson = { schedule_id }
  const content = teachingContent(schedule_id)
  const sources = studentSources(lesson)

  const search = ref('')
  /** What the user changed about students that are still open. It outlives a reload. */
  const changes = new Map<number, Partial<AttendanceRecord>>()
  /** The server's marks count for all students, until the user makes his own. */
  const isFresh = ref(true)
  /** The column that was set as a whole. */
  const column = reactive({ isOn: true, status: 0 })

  const special = shallowRef<SpecialCourse>()
  const details = useLoad(async () => {
    const found = await findLessonDetails(ofLesson)
    content.take(found)
    const { special_course_id: id, special_course_name, special_course_classcount } = found.data
    if (id) special.value = { id, course_name: special_course_name, classcount: special_course_classcount }
    if (found.data.open_special) void specials.reload()
    return found
  })
  const specials = useLoad(async () => (await findSpecialCourses({})).contentList)
  const signin = useLoad(() => findSigninState(ofLesson))
  /** Who is to teach besides the teacher, with the role of each: those who do, and whom the user has added. */
  const teachers = shallowRef(new Map<number, number>())
  const assistants = useLoad(async () => {
    const { data } = await findAssistants(ofLesson)
    teachers.value = new Map(data.map(({ teacher_id, role_id }) => [teacher_id, role_id]))
    return data
  })
  const students = useLoad(async () => {
    const { contentList } = await findScheduledStudents({ search: search.value, ...ofLesson })
    for (const row of contentList) if (!isOpen(row)) changes.delete(row.id)
    if ([...changes.values()].every(({ selected }) => selected === undefined))
      isFresh.value = column.isOn = true
    return contentList.map((row) => reactive({ ...row, ...changes.get(row.id) }))
  })

  const rows = computed(() => students.data ?? [])
  const chosen = computed(() => rows.value.filter((row) => isOpen(row) && row.selected).length)
  const count = (status: number) =>
    rows.value.filter(
      (row) => row.student_status === status && (isFresh.value || !isOpen(row) || row.selected),
    ).length

  const isTeacher = computed(() => {
    const { teacher_id = 0 } = details.data?.data ?? {}
    return teacher_id > 0 && teacher_id === currentUser()?.userId
  })
  const mayConsumeAll = holds('销课操作权限')
  const isMine = computed(() => details.ready && (isTeacher.value || mayConsumeAll))
  const mayMark = computed(() => isMine.value || details.data?.is_assistant === 1)
  const withoutStudents = computed(() => {
    const { open_no_student, class_pay_type } = details.data?.data ?? {}
    return open_no_student === 1 || class_pay_type === 1
  })
  /** Where the teacher signs in, if anywhere. */
  const place = computed(() => {
    const { schedule_location_id = 0, schedule_location_name = '' } = details.data?.data ?? {}
    return schedule_location_id > 0 ? schedule_location_name : ''
  })
  const signinDue = computed(() => {
    const isAsked = details.data?.rollcall_signin === 1 && (isTeacher.value || !mayConsumeAll)
    return isAsked && place.value !== '' && !signin.data?.classSigninRecordId
  })

  function change(row: AttendanceRecord, changed: Partial<AttendanceRecord>) {
    Object.assign(row, changed)
    changes.set(row.id, { ...changes.get(row.id), ...changed })
  }

  function mark(row: AttendanceRecord, student_status: number) {
    if (!mayMark.value || row.attendanced || !isOpen(row)) return
    const isSame = row.selected && row.student_status === student_status
    change(row, { selected: isSame ? 0 : 1, student_status })
    isFresh.value = false
  }

  function markAll(student_status: number) {
    if (!mayMark.value) return
    column.isOn = !column.isOn || column.status !== student_status
    column.status = student_status
    for (const row of rows.value.filter(isOpen))
      change(row, { student_status, selected: column.isOn ? 1 : 0 })
    isFresh.value = false
  }

  /** A special course takes hours of its own of everybody, unless the user has said otherwise. */
  function setHours() {
    const hours = special.value?.classcount || details.data?.data.class_hour || 0
    for (const row of rows.value.filter(isOpen))
      row.write_off_count = changes.get(row.id)?.write_off_count ?? hours
  }
  function chooseSpecial(course?: SpecialCourse) {
    special.value = course
    for (const changed of changes.values()) delete changed.write_off_count
    setHours()
  }
  // Students and details come in any order, and students may come again.
  watch(
    () => [students.data, details.data],
    () => special.value && details.ready && setHours(),
  )

  /** Between the user's confirmation and what the server then says of the lesson. */
  let isSending = false

  async function reload() {
    if (!isSending) await Promise.all([details, students, signin, assistants].map((part) => part.reload()))
  }

  const attempt = attempts()

  /** What may have been counted must not be offered again before the server has said how it stands. */
  const reloadAfterSending = () =>
    Promise.all(
      [details, students].map(async (part) => {
        await part.reload()
        if (!part.failure) return
        part.clear()
        void part.reload()
      }),
    )

  const consume = oneAtATime(async () => {
    if (!details.ready || !students.ready || !(await host.allStored())) return
    const missing =
      host.checkContent(content) || (chosen.value || withoutStudents.value ? '' : '请选择销课学员')
    if (missing) return showToast(missing, { position: 'bottom' })

    for (const row of rows.value) if (row.student_status === -1) row.student_status = 0
    // As the user sees them now: what arrives while he is asked is not what he confirms.
    const sent = rows.value.map((row) => ({ ...row }))
    let check = { errcode: -1, msg: '', validCount: 0 }
    const ask = async () => (check = await checkConsumption({ ...ofLesson, students: sent }))
    if (!(await attempt(ask, { mask: '加载中', tell: inToast }))) return
    const { errcode, msg, validCount } = check
    if (errcode === -1) return void (await showModal({ content: msg || '当前不可销课' }))
    const question = withoutStudents.value
      ? '确认进行无学员销课？'
      : errcode === 1
        ? `${msg}确认对剩余的 ${validCount} 位学员进行销课？`
        : `确认对${validCount}位学员进行销课？`
    if (!(await showModal({ content: question, showCancel: true }))) return

    const { latitude, longitude, address } = host.position()
    const send = () =>
      consumeLesson({
        ...ofLesson,
        latitude,
        longitude,
        address,
        specialCourseId: special.value?.id ?? 0,
        ...content.fields(),
        students: sent,
      })
    // The refusal waits for the user, the reload does not.
    const told = { refusal: undefined as unknown }
    isSending = true
    const isDone = await attempt(send, { tell: (error) => (told.refusal = error) })
    changedData({ lesson: schedule_id, customer: true, coursePackage: true })
    void sources.refresh()
    await reloadAfterSending()
    isSending = false
    if (isDone) showToast('操作成功', { position: 'bottom' })
    else await inModal(told.refusal)
  })

  return {
    lesson,
    content,
    search,
    column,
    details,
    students,
    signin,
    assistants,
    teachers,
    specials,
    special,
    rows,
    chosen,
    count,
    isMine,
    mayMark,
    withoutStudents,
    place,
    signinDue,
    change,
    mark,
    markAll,
    chooseSpecial,
    reload,
    consume,
    sources,
  }
}
export type Roll = ReturnType<typeof openRoll>

/** The one thing that can be done about a lesson now, or why nothing can. */
export function actionOf(state: {
  signinDue: boolean
  signinTimeState: number
  isMine: boolean
  /** 1 now, 0 not yet, -1 no more. */
  available: number
  withoutStudents: boolean
  isHeld: boolean
  chosen: number
  teacher: string
}): { text: string; does?: 'signIn' | 'consume'; disabled?: boolean } {
  const { chosen, isHeld } = state
  if (state.signinDue) {
    if (state.signinTimeState >= 0) return { text: '签到', does: 'signIn' }
    return { text: { '-1': '未到签到时间', '-2': '超出签到时间' }[String(state.signinTimeState)] ?? '' }
  }
  if (!state.isMine) return { text: `由${state.teacher}销课` }
  if (state.available === 0) return { text: '未到上课时间，不能销课' }
  if (state.available !== 1) return { text: '已超时，不能销课' }
  if (state.withoutStudents)
    return { text: isHeld ? '已上课' : '确认上课', does: 'consume', disabled: isHeld }
  if (!chosen) return { text: isHeld ? '已销课' : '请选择学员', does: 'consume', disabled: true }
  return { text: `点名销课${chosen}人`, does: 'consume' }
}
