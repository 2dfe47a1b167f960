/** Giving a listed customer a main owner or followers. */
import { computed, ref, watch } from 'vue'
import { hideMask, showMask, showModal, showToast } from '@/platform/prompts'
import { NoAnswer } from '@/platform/requests'
import { oneAtATime } from '@/platform/turns'
import type { StaffMember } from '@/controls/operations'
import { Refusal } from '@/shell/operation'
import { holds } from '@/shell/session'
import { assignFollowers, assignMainOwner } from './operations'
import type { StudentRow } from './studentRow'
import type { StudentList } from './useStudentList'

const isLead = ({ studentType }: StudentRow) => !(Number(studentType) > 0)

/** The customer's staff in one role, each once. */
function staffOf({ follows }: StudentRow, m: 0 | 1): StaffMember[] {
  const staff = follows.filter((one) => one.m === m).map(({ id, n }) => ({ userId: id, trueName: n }))
  return staff.filter(({ userId }, place) => staff.findIndex((one) => one.userId === userId) === place)
}

/**
 * Runs a change under the mask: 0 when it succeeded. A failure is told to the user, but for the refusal with
 * `silentCode`, which comes back instead.
 */
async function attempt(change: () => Promise<unknown>, silentCode?: number): Promise<number | undefined> {
  showMask('提交中')
  try {
    await change().finally(hideMask)
    return 0
  } catch (error) {
    if (error instanceof NoAnswer) showToast('服务器开小差了，请稍后再试')
    else if (!(error instanceof Refusal)) throw error
    else if (error.code === silentCode) return error.code
    else showToast(error.msg || '系统异常，请稍后再试')
    return undefined
  }
}

interface AssignmentSettings {
  /** Whether the list offers a main owner. When not given, the row that was chosen last decides: a lead has none. */
  mainOwner?: boolean
}

export function useAssignment(students: StudentList, { mainOwner }: AssignmentSettings = {}) {
  /** While on, a row can be chosen. */
  const on = ref(false)
  const chosenId = ref<number>()
  const offersMainOwner = ref(mainOwner ?? false)
  const picker = ref({ shown: false, checkMain: false, several: false, staff: [] as StaffMember[] })

  // Other rows are on their way.
  watch(
    students.list.rows,
    (rows) => {
      if (!rows.length) chosenId.value = undefined
    },
    { flush: 'sync' },
  )
  const chosen = computed(() => students.list.rows.value.find(({ id }) => id === chosenId.value))

  function choose(row: StudentRow) {
    chosenId.value = row.id
    offersMainOwner.value = mainOwner ?? !isLead(row)
  }

  /** The chosen row; without one the user is told. */
  function needChosen(): StudentRow | undefined {
    if (!chosen.value) showToast('选择学员不能为空')
    return chosen.value
  }

  function pick(checkMain: boolean) {
    const row = needChosen()
    if (!row) return
    picker.value = {
      shown: true,
      checkMain,
      several: !checkMain && !isLead(row),
      staff: staffOf(row, checkMain ? 1 : 0),
    }
  }

  /** Runs a change of the chosen customer's staff; afterwards the list shows it. */
  const change = oneAtATime(
    async (row: StudentRow, done: string, send: () => Promise<unknown>, silentCode?: number) => {
      const code = await attempt(send, silentCode)
      if (code === 0) {
        chosenId.value = undefined
        picker.value.shown = false
        void students.refreshAt(row.id)
        showToast(done, { icon: 'success' })
      }
      return code
    },
  )

  /** Gives the chosen customer this staff, and nobody else, in the role that the picker was opened for. */
  async function assign(staff: StaffMember[]) {
    const row = needChosen()
    if (!row) return
    const operation = picker.value.checkMain ? assignMainOwner : assignFollowers
    const followUserId = JSON.stringify(staff.map(({ userId }) => userId))
    const send = (index: 0 | 1) => () => operation({ batchId: String(row.id), followUserId, index })
    const elsewhere = 2
    if ((await change(row, '指派成功', send(0), elsewhere)) !== elsewhere) return
    picker.value.shown = false
    const content = '指派的顾问跟学员所属校区不一致的话，是否继续指派？'
    if (await showModal({ title: '提示', content, showCancel: true })) await change(row, '指派成功', send(1))
  }

  return {
    allowed: holds('指派跟进人'),
    on,
    begin: () => (on.value = true),
    end: () => (on.value = false),
    chosenId,
    offersMainOwner,
    picker,
    choose,
    needChosen,
    pick,
    closePicker: () => (picker.value.shown = false),
    assign,
    change,
  }
}

export type StudentAssignment = ReturnType<typeof useAssignment>
