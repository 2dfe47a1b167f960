import type { Customer } from '../customers/records'
import { pick, times } from '../made'
import type { Seeds } from '../school'
import type { Lesson } from '../teaching/records'
import { time } from '../time'
import type { CoursePackage, DepositChange, GoodsLine, HourChange } from './records'

function makePackages(customers: Customer[]): CoursePackage[] {
  return customers
    .filter(({ studentType }) => studentType === 2)
    .map((student, place) => ({
      id: 3001 + place,
      studentId: student.id,
      courseId: pick([51, 52, 53], place),
      packageName: pick(['年度课包48课时', '学期课包24课时', '体验课包8课时'], place),
      count: pick([48, 24, 8], place),
      left: Math.max(0, pick([48, 24, 8], place) - (place % 20)),
      price: pick([7680, 4080, 880], place),
      validityTime: time(30 + place * 5, '23:59'),
      settled: false,
      orderId: 9001 + place,
    }))
}

/** Brings what was bought, attended and left of each package into line. */
const makeHourChanges = (packages: CoursePackage[], lessons: Lesson[]): HourChange[] =>
  packages.flatMap(({ id: packageId, studentId, count, left }, place) => {
    const used = lessons.filter(
      ({ attended, away = {} }) => attended.includes(studentId) && !away[studentId],
    ).length
    const added = left + used - count
    if (!added) return []
    const record_type = added > 0 ? 19 : 7
    return [
      {
        id: 13001 + place,
        packageId,
        record_type,
        class_hour: Math.abs(added),
        create_time: time(-40, '10:15'),
      },
    ]
  })

const studentsOf = (customers: Customer[]) => customers.filter(({ studentType }) => studentType === 2)

const makeGoodsLines = (customers: Customer[]): GoodsLine[] =>
  studentsOf(customers).flatMap(({ id: studentId }, place) =>
    times(place % 3, (row) => ({
      id: 14001 + place * 3 + row,
      studentId,
      orderId: 9001 + place,
      goodname: pick(['美术工具箱', '训练服套装', '编程教材'], place + row),
      shopFormat: pick(['', '蓝色 120cm', ''], place + row),
      count: 1 + (row % 2),
      price: pick([168, 239, 58], place + row),
      refund_state: 0,
    })),
  )

const makeDepositChanges = (customers: Customer[]): DepositChange[] =>
  studentsOf(customers).flatMap(({ id: studentId }, place) =>
    times((place + 3) % 4, (row) => ({
      id: 16001 + place * 4 + row,
      studentId,
      record_type: row % 2 ? (2 as const) : (1 as const),
      paymoney: row % 2 ? 320.5 : 1000 + row * 500,
      chargetime: time(-30 + row * 8, '15:06'),
    })),
  )

export default {
  packages: ({ customers }) => makePackages(customers),
  hourChanges: ({ packages, lessons }) => makeHourChanges(packages, lessons),
  goodsLines: ({ customers }) => makeGoodsLines(customers),
  depositChanges: ({ customers }) => makeDepositChanges(customers),
} satisfies Seeds
