/** The students of one lesson, as the user marks them. */
import { computed, reactive, ref } from 'vue'
import { useLoad } from '@/controls/page/useLoad'
import { findScheduledStudents, type AttendanceRecord } from './operations'

export const isOpen = ({ attendance_id }: AttendanceRecord) => !attendance_id

export function rollStudents(schedule_id: number, mayMark: () => boolean) {
  const search = ref('')
  /** What the user changed about students that are still open. It outlives a reload. */
  const changes = new Map<number, Partial<AttendanceRecord>>()
  /** The hours that the server gave each student. */
  const given = new Map<number, number>()
  /** The server's marks count for all students, until the user makes his own. */
  const isFresh = ref(true)
  /** The column that was set as a whole. */
  const column = reactive({ isOn: true, status: 0 })

  const students = useLoad(async () => {
    const { contentList } = await findScheduledStudents({ search: search.value, schedule_id })
    for (const row of contentList) {
      given.set(row.id, row.write_off_count)
      if (!isOpen(row)) changes.delete(row.id)
    }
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

  function change(row: AttendanceRecord, changed: Partial<AttendanceRecord>) {
    Object.assign(row, changed)
    changes.set(row.id, { ...changes.get(row.id), ...changed })
  }

  function mark(row: AttendanceRecord, student_status: number) {
    if (!mayMark() || row.attendanced || !isOpen(row)) return
    const isSame = row.selected && row.student_status === student_status
    change(row, { selected: isSame ? 0 : 1, student_status })
    isFresh.value = false
  }

  function markAll(student_status: number) {
    if (!mayMark()) return
    column.isOn = !column.isOn || column.status !== student_status
    column.status = student_status
    for (const row of rows.value.filter(isOpen))
      change(row, { student_status, selected: column.isOn ? 1 : 0 })
    isFresh.value = false
  }

  /** So many hours for everybody, unless the user has said otherwise; without a number, what the server gave each. */
  function setHours(hours: number) {
    for (const row of rows.value.filter(isOpen))
      row.write_off_count = changes.get(row.id)?.write_off_count ?? (hours || given.get(row.id)!)
  }
  function forgetHours() {
    for (const changed of changes.values()) delete changed.write_off_count
  }

  return { search, column, students, rows, chosen, count, change, mark, markAll, setHours, forgetHours }
}
export type RollStudents = ReturnType<typeof rollStudents>
