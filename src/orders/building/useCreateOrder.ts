/** Building the content of an order, for the enrolment and for the course transfers alike. */
import { computed, shallowRef } from 'vue'
import { useRowProposal } from '@/controls/forms/proposal'
import { today } from '@/shell/days'
import { ignoreFailure } from '@/shell/operation'
import { inOrder, noLines, orderTotals, type OrderLines } from '../record/content'
import { orderTypes } from '../record/courseLine'
import type { CourseLine, GoodsLine, PackageItem, StockPackage } from '../record/lines'
import { makeGoodsLine, mergeGoods } from './goods'
import { findCourseGoods, findPackageGoods } from './operations'

/** What may be agreed about a course besides its number and its reduction. */
export interface CourseTerms {
  /** Lessons are given without limit. */
  givesFreely?: boolean
  /** A package's price and lessons. */
  reshapesPackages?: boolean
  /** Several packages of unlimited lessons at once. */
  multipliesUnlimited?: boolean
  /** Who leads its teaching and who advises the student. */
  namesStaff?: boolean
}

interface OrderSettings {
  /** The campus that sells: its are the courses, the classes and the stock packages. */
  orgId: () => number
  /** The kind of order, which decides what business a line is. */
  orderType?: number
  /** The courses that the student has already. */
  heldCourses?: () => string[]
  terms?: CourseTerms
  /** A stored order is changed, whose lines have days of their own. */
  isStored?: boolean
}

export function useCreateOrder({
  orgId,
  orderType = orderTypes.enrolment,
  heldCourses = () => [],
  terms = {},
  isStored,
}: OrderSettings) {
  /** Only an enrolment takes fees, and the goods that come with its courses. */
  const isEnrolment = orderType === orderTypes.enrolment
  const lines = shallowRef<OrderLines>(noLines())

  /** The lines stand on the screen in the order in which they are sent. */
  function change(part: Partial<OrderLines>) {
    lines.value = inOrder({ ...lines.value, ...part })
  }

  const startsToday = () => ({ effectivetime: today() })
  useRowProposal<CourseLine>(startsToday, (follow) => {
    if (!isStored) change({ studentCourses: lines.value.studentCourses.map(follow) })
  })

  /** Puts a changed line in the place of the old one; without one the line goes. */
  function swap<K extends keyof OrderLines>(
    kind: K,
    line: OrderLines[K][number],
    changed?: OrderLines[K][number],
  ) {
    const list = lines.value[kind] as OrderLines[K][number][]
    change({ [kind]: list.flatMap((one) => (one === line ? (changed ?? []) : one)) } as Partial<OrderLines>)
  }

  /** The goods that come with newly chosen courses. What cannot be learnt is left out: the user sees what is there. */
  async function addCourseGoods(added: CourseLine[]) {
    const found = await Promise.all(
      added.map(({ id, packageid }) =>
        (packageid
          ? findPackageGoods({ id: packageid }, { loading: true })
          : findCourseGoods({ courseid: id }, { loading: true })
        ).catch(ignoreFailure),
      ),
    )
    const rows = found.flatMap((answer) => answer?.data ?? [])
    const ofType = (price_type: 0 | 1) =>
      rows.filter((row) => row.price_type === price_type).map((row) => makeGoodsLine(row, price_type))
    change({
      studentGoods: mergeGoods(lines.value.studentGoods, ofType(1)),
      freeGoods: mergeGoods(lines.value.freeGoods, ofType(0)),
    })
  }

  return {
    lines,
    totals: computed(() => orderTotals(lines.value)),
    isEmpty: computed(() => Object.values(lines.value).every((list) => !list.length)),
    orgId,
    isEnrolment,
    terms,
    /** What a new course line is made with. */
    purchase: () => ({ orderType, course_ids: heldCourses(), today: today() }),
    change,
    swap,
    swapItem(bundle: StockPackage, item: PackageItem, changed: PackageItem) {
      const items = bundle.items.map((one) => (one === item ? changed : one))
      swap('stockPackages', bundle, { ...bundle, items })
    },
    /** Another format may make two lines of the same goods one. */
    changeFormat(kind: 'studentGoods' | 'freeGoods', line: GoodsLine, changed: GoodsLine) {
      const others = lines.value[kind].filter((one) => one !== line)
      if (others.some(({ id }) => id === changed.id)) change({ [kind]: mergeGoods(others, [changed]) })
      else swap(kind, line, changed)
    },
    /**
     * An enrolment may hold the same course or package twice; a transfer keeps the line that is there. What was ticked
     * yesterday begins today.
     */
    addCourses(ticked: CourseLine[]) {
      const added = ticked.map((line) => (line.effectivetime ? { ...line, ...startsToday() } : line))
      const there = lines.value.studentCourses
      const isThere = ({ id, packageid, class_id }: CourseLine) =>
        there.some((one) => one.id === id && one.packageid === packageid && one.class_id === class_id)
      change({ studentCourses: [...there, ...added.filter((line) => isEnrolment || !isThere(line))] })
      return isEnrolment ? addCourseGoods(added) : undefined
    },
    /** Goods, packages and fees stand on an order once: what is there already stays as it is. */
    add<K extends 'studentGoods' | 'freeGoods' | 'stockPackages' | 'studentExpenses'>(
      kind: K,
      added: OrderLines[K],
    ) {
      const list = lines.value[kind] as { id: number }[]
      const fresh = added.filter(({ id }) => !list.some((one) => one.id === id))
      change({ [kind]: [...list, ...fresh] } as Partial<OrderLines>)
    },
  }
}

export type OrderInProgress = ReturnType<typeof useCreateOrder>
