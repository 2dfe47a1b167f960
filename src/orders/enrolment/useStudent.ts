/** The student of an order: chosen, taken over from the page beneath, or entered anew. */
import { computed, ref, shallowRef, toRaw } from 'vue'
import { merging } from '@/controls/forms/merging'
import type { StaffMember } from '@/controls/operations'
import { useLoad } from '@/controls/page/useLoad'
import { findCustomer, parseGroups, type LabelGroup } from '@/customers/data'
import { newest } from '@/platform/turns'
import { change } from '@/shell/change'
import { copyOf, isSame, kept } from '@/shell/merge'
import { complete, ignoreFailure } from '@/shell/operation'
import type { CampusRecord } from '@/shell/session'
import { findStudentPage } from '../building/operations'
import { studentRecord, type StudentRecord } from '../record/student'
import {
  findContacts,
  findFollowers,
  findFollowersByInfo,
  findHeldCourses,
  type Contact,
  type Follower,
  type StudentSave,
} from './operations'
import { completed, isPhone, textOf } from './student'

const staffOf = ({ userId, userName }: Follower): StaffMember => ({ userId, trueName: userName })
const followerOf = ({ userId, trueName }: StaffMember): Follower => ({ userId, userName: trueName })

const enrolmentLabels = 6
const labelsOf = ({ tags }: { tags: string }) =>
  parseGroups(tags).filter(({ type }) => type === enrolmentLabels)

const readable = (student: StudentRecord): StudentRecord => ({
  ...student,
  idCar: textOf(student.idCar),
  birthdayDate: textOf(student.birthdayDate),
})

async function heldCourses(studentId: number): Promise<string[]> {
  const { course_ids } = await findHeldCourses({ studentId }, { loading: true })
  return course_ids.split(',').filter(Boolean)
}

export function useStudent() {
  const record = ref<StudentRecord>({ ...studentRecord, mainRelation: '妈妈' })
  const contacts = ref<Contact[]>([])
  const mainOwners = ref<StaffMember[]>([])
  const followers = ref<StaffMember[]>([])
  const labels = shallowRef<LabelGroup[]>([])
  const course_ids = ref<string[]>([])
  const isHeld = computed(() => record.value.id > 0)
  /** Of a saved student only what he lacks: a lead may have come without his name. */
  const mayEnter = ref({ name: true, tel: true })
  /** The phone numbers that he was saved with. */
  let phones: string[] = []
  const latest = newest()
  let followersFound: Promise<unknown> | undefined
  /** Whose followers were looked for last. */
  let searched = { name: '', tel: '' }

  function lockKnown() {
    const { name, tel } = record.value
    phones = [tel]
    mayEnter.value = { name: !name, tel: !isPhone(tel) }
  }

  function forgetDetails() {
    contacts.value = []
    mainOwners.value = []
    followers.value = []
    course_ids.value = []
  }

  /** What is known of a saved student besides the record. Nothing may be saved over it before it is there. */
  const findDetails = (studentId: number) =>
    Promise.all([
      findContacts({ studentId }, { loading: true }),
      findFollowers({ studentId }, { loading: true }),
      heldCourses(studentId),
    ])
  function showDetails([{ data }, staff, held]: Awaited<ReturnType<typeof findDetails>>) {
    contacts.value = data
    phones.push(...data.map(({ tel }) => tel))
    mainOwners.value = staff.mainFollower.userId ? [staffOf(staff.mainFollower)] : []
    followers.value = staff.data.map(staffOf)
    course_ids.value = held
  }
  const details = useLoad(async (studentId: number) => {
    const found = await findDetails(studentId)
    if (record.value.id !== studentId) return
    showDetails(found)
    // What was typed since he was chosen is not how he stood.
    const mine = held.value
    held.value = { ...mine, ...known }
    others.begin()
    held.value = mine
  })

  /** What a save sends. */
  const held = computed({
    get: () => ({
      record: record.value,
      contacts: contacts.value,
      mainOwners: mainOwners.value,
      followers: followers.value,
      labels: labels.value,
    }),
    set(all) {
      record.value = all.record
      contacts.value = all.contacts
      mainOwners.value = all.mainOwners
      followers.value = all.followers
      labels.value = all.labels
    },
  })
  /** He as the server has him now. His name may have been corrected, and he may have moved. */
  async function findAgain({ id, name, org_id: orgId }: StudentRecord) {
    const find = async (orgId: number, name: string) =>
      (await findStudentPage({ orgId, name, page: 1, pageSize: 20 })).data.find((one) => one.id === id)
    const found = await find(orgId, name)
    if (found) return found
    const { bean } = await findCustomer({ id })
    return find(bean.org_id, bean.name)
  }
  /** Record and labels as they stood when the student was chosen or last saved. */
  let known = { record: record.value, labels: labels.value }
  const others = merging({
    async load() {
      const { id } = record.value
      const [found, more] = await Promise.all([findAgain(known.record), findDetails(id)])
      return { found, more }
    },
    fill({ found, more }) {
      showDetails(more)
      if (!found) return
      record.value = readable(found)
      labels.value = labelsOf(found)
      remember()
    },
    keeps: [
      kept(held, {
        contacts: { key: 'tel', typed: ['type', 'tel'] },
        mainOwners: 'whole',
        followers: { key: 'userId' },
        labels: { key: 'name', parts: { tags: 'each' } },
        record: {},
      }),
    ],
  })
  const remember = () => (known = copyOf({ record: record.value, labels: labels.value }))

  /** A record from anywhere: what it lacks is filled in, what else it holds stays. */
  function take(student: { id: number }) {
    record.value = readable(complete(studentRecord, student) as StudentRecord)
    lockKnown()
    forgetDetails()
    details.clear()
  }

  return {
    record,
    contacts,
    mainOwners,
    followers,
    labels,
    course_ids,
    details,
    phones: () => phones,
    mayEnter,
    /** A saved student, with the enrolment labels of the record. */
    choose(student: { id: number; tags: string }) {
      take(student)
      labels.value = labelsOf(student)
      remember()
      return details.reload(student.id)
    },
    /** The student of a stored order. He is not saved again, so only his courses count. */
    async recall(student: { id: number }) {
      take(student)
      course_ids.value = await heldCourses(student.id)
    },
    /** Another campus: a student of the former one is let go, with all that belongs to him. */
    moveTo({ orgId: org_id, orgName }: CampusRecord) {
      if (isHeld.value) {
        record.value = { ...studentRecord }
        lockKnown()
        labels.value = []
        forgetDetails()
        details.clear()
      }
      change(record.value, { org_id, orgName })
    },
    /**
     * Somebody may follow a customer of this name and number already. Asked without a mask, which would swallow the tap
     * that leaves the field; the save waits for the answer.
     */
    findFollowers() {
      const { name, tel } = record.value
      // Who has only touched the field has named nobody else.
      if (isHeld.value || (followers.value.length && isSame([searched.name, searched.tel], [name, tel])))
        return
      searched = { name, tel }
      // Those found for another name follow somebody else, and whom the user names meanwhile stays.
      const none: StaffMember[] = []
      followers.value = none
      const search = name && tel ? findFollowersByInfo({ name, tel }) : Promise.resolve(undefined)
      followersFound = latest(search).then((found) => {
        if (found && !isHeld.value && toRaw(followers.value) === none)
          followers.value = found.data.map(staffOf)
      }, ignoreFailure)
    },
    followersFound: () => followersFound,
    toSave(): StudentSave {
      const [owner] = mainOwners.value
      return {
        student: completed(record.value),
        studentContants: contacts.value,
        mainFollowerUser: owner ? { ...followerOf(owner), trueName: owner.trueName } : {},
        followerUsers: followers.value.map(followerOf),
        tags: JSON.stringify(labels.value),
      }
    },
    /**
     * The server has saved the record, and may know more of it now: new contacts have ids there. His campus is the one
     * that he was saved with.
     */
    saved(student: StudentRecord, id: number) {
      const { org_id, orgName } = record.value
      // Some answers tell only that it was saved.
      const known = student.name || student.tel ? readable(student) : record.value
      record.value = { ...known, id, org_id, orgName }
      lockKnown()
      remember()
      return details.reload(id)
    },
    /** Nothing was changed of a saved student: there is nothing to save. */
    isUntouched: () => isHeld.value && details.ready && others.isUntouched(),
    /** Saves him. Of a saved student only what was changed here. */
    send: <A>(request: () => Promise<A>, stay: () => void) =>
      isHeld.value && details.ready ? others.save(request, stay) : request(),
  }
}

export type OrderStudent = ReturnType<typeof useStudent>
