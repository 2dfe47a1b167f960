/** The student of the classic enrolment form. */
import { reactive, ref, type Ref } from 'vue'
import { attempts, inModal } from '@/controls/forms/attempt'
import {
  entriesOf,
  faultInBaseInfo,
  newEntries,
  saveBaseInfo,
  toBaseInfo,
  type LabelGroup,
} from '@/customers/data'
import { change } from '@/shell/change'
import { changedData } from '@/shell/changedData'
import { copyOf, merge } from '@/shell/merge'
import { ignoreFailure } from '@/shell/operation'
import { currentUser, type CampusRecord } from '@/shell/session'
import { findStudent } from './operations'

type FoundStudent = Awaited<ReturnType<typeof findStudent>>

/** "0" stands for nothing chosen. */
const chosen = (text: string) => (text === '0' ? '' : text)

function read(found: FoundStudent) {
  const entries = entriesOf(found)
  const { mainRelation, mainOccupation } = entries
  return { ...entries, mainRelation: chosen(mainRelation), mainOccupation: chosen(mainOccupation) }
}

const isPhone = (text: string) => /^1[2-9]\d{9}$/.test(text)

export function useStudent(campus: Ref<CampusRecord>) {
  const { userId = 0, trueName = '' } = currentUser() ?? {}
  const self = { userId, trueName }
  const info = ref({ ...newEntries(), followers: [self] })
  const student = reactive({
    id: 0,
    /** His phone number is that of his account. */
    hasAccount: false,
    isLead: true,
    isIntroduced: false,
    /** The campus is his, and not to choose. */
    hasCampus: false,
    labels: [] as LabelGroup[],
    level: '',
  })
  /** The student as he was when he was loaded. */
  let before = newEntries()
  /** Reads a saved student again, and leaves what was changed of him here. */
  async function mergeWithOthers() {
    if (!student.id) return
    const now = read(await findStudent({ id: student.id }))
    info.value = copyOf(merge(before, info.value, now))
    before = now
  }

  /** Takes another student in the place of the former one. */
  function take(id: number, found: FoundStudent, hasCampus: boolean) {
    const { bean, introducer, customerTags, followUser } = found
    const entries = read(found)
    const keeper = followUser.userId ? followUser : self
    info.value = { ...entries, followers: entries.followers.length ? entries.followers : [keeper] }
    before = copyOf(entries)
    change(student, {
      id,
      hasAccount: Boolean(bean.sid),
      isLead: bean.studentType < 2,
      isIntroduced: introducer.id > 0,
      hasCampus,
      labels: groupsOf(customerTags),
      level: bean.intentionality,
    })
  }

  function fault(): string | undefined {
    const { childName, mainRelation } = info.value
    if (!childName) return '学员姓名不能为空。'
    if (!mainRelation) return '主联系人关系不能为空。'
    // What is stored was accepted once, and is not in question here.
    const stored = [before, ...before.contacts].map(({ tel }) => tel)
    const wrong = faultInBaseInfo(info.value, (tel) => isPhone(tel) || stored.includes(tel))
    return wrong ?? (campus.value.orgId ? undefined : '报名校区不能为空。')
  }

  /** The student as both saves send him. */
  function toSave() {
    const { contantdata, mainName, mainRelation, ...fields } = toBaseInfo(info.value)
    return {
      ...fields,
      ...(student.id && { id: student.id }),
      mainRelation,
      mainName: mainName || mainRelation,
      contantdata: contantdata.map((one) => ({ ...one, name: one.name || one.typename })),
      newTags: student.labels,
      telSource: 'APP新建名单',
      intentionality: student.level,
      orgId: campus.value.orgId,
      studentType: 2,
    }
  }

  const attempt = attempts()
  /** Saves the student alone. Gives whether he was saved; when not, the user has been told why. */
  const save = () =>
    attempt(
      async () => {
        await mergeWithOthers()
        const { student: saved } = await saveBaseInfo(toSave())
        student.id = saved.id
        changedData({ customer: saved.id })
        // New contacts have ids there: without them they would be entered once more.
        const found = await findStudent({ id: saved.id }).catch(ignoreFailure)
        if (found) info.value.contacts = entriesOf(found).contacts
      },
      { mask: '保存中', tell: inModal, creates: student.id ? false : '学员可能已经保存，请先在客户中核对。' },
    )

  return { info, student, take, fault, toSave, merge: mergeWithOthers, save }
}

/** The labels of a record, by their groups. */
function groupsOf(labels: { title: string; tagName: string; color: string }[]): LabelGroup[] {
  const groups = new Map<string, LabelGroup>()
  for (const { title: name, tagName, color } of labels) {
    const group = groups.get(name) ?? { name, color, tags: [] }
    group.tags.push(tagName)
    groups.set(name, group)
  }
  return [...groups.values()]
}
