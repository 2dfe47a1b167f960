import { expect, test } from 'vitest'
import { accAdd } from '../../src/shell/numbers'
import { openSchool } from '../index'
import {
  addPayment,
  addPrepayment,
  describeOrder,
  moneyOf,
  reviewOrder,
  usePrepayments,
  voidOrder,
} from '../orders/orders'
import { freeHours } from '../orders/packages'
import { waiting } from '../teaching/lessons'
import { takeHours } from '../teaching/rollcall'
import { date } from '../time'
import { figuresAt, salesBySeller, sightOf } from './figures'

const year = { from: date(-364), to: date(1) }

test('whoever moves to another campus takes along his lessons to come, and leaves there what he paid and attended', () => {
  const { records } = openSchool({ past: true })
  const tell = (orgId: number) => {
    const names = [
      '销售业绩',
      '新签学员',
      '实际出勤人次',
      '消耗学费',
      '活动总订单',
      '超7天未出勤',
      '剩余课时',
    ]
    const { 剩余课时: left, ...lived } = figuresAt(records, String(orgId), year, names)
    return { left: left!, lived }
  }
  const wasThere = (id: number) =>
    records.lessons.some(
      ({ startTime, places }) =>
        startTime > date(-7) && places.some(({ studentId, status }) => studentId === id && !status),
    )
  const student = records.customers.find(({ id, org_id }) => org_id === 11 && wasThere(id))!
  const [before, there] = [tell(11), tell(12)]
  student.org_id = 12
  const [after, here] = [tell(11), tell(12)]
  expect([after.lived, here.lived]).toEqual([before.lived, there.lived])
  expect(after.left).toBeLessThan(before.left)
  expect(here.left - there.left).toBe(before.left - after.left)
})

test('a lesson for one student alone counts like those of a class, and all lessons together cost what was paid', () => {
  const { records } = openSchool()
  const bought = records.packages.find((one) => one.left && freeHours(records, one))!
  const all = (bought.left = bought.count + freeHours(records, bought))
  const today = { from: date(), to: date(1) }
  const tell = () => figuresAt(records, '11,12,13', today, ['总核销课时', '消耗学费', '实际出勤人次'])
  const before = tell()
  const place = waiting(bought.studentId)
  records.lessons.push({
    id: 99_999,
    classId: 0,
    courseId: bought.courseId,
    teacherId: 23,
    assistantIds: [],
    orgId: 11,
    roomId: 0,
    locationId: 0,
    startTime: `${date()} 00:00:00`,
    endTime: `${date()} 00:00:00`,
    hours: all,
    remark: '',
    places: [place],
    finished: true,
  })
  takeHours(records, place, { status: 0, hours: all, packageId: bought.id })
  const after = tell()
  expect(after.实际出勤人次! - before.实际出勤人次!).toBe(1)
  expect(after.总核销课时! - before.总核销课时!).toBeCloseTo(all)
  expect(after.消耗学费! - before.消耗学费!).toBeCloseTo(bought.price)
})

test('an order that is made void leaves nothing behind: no deal, no cent with those who sold it, no deposit as paid back', () => {
  const { records } = openSchool()
  const names = ['销售业绩', '成交总额', '续费成交额', '续费学员', '退费金额', '支出']
  const tell = () => figuresAt(records, '11,12,13', year, names)
  const order = records.orders.find((one) => describeOrder(records, one).arrearsMoney > 100)!
  const shares = () => [21, 22].map((id) => salesBySeller(sightOf(records, '11,12,13', year))(id))
  order.content.orderDetails.forEach((line) => (line.settlement_type = 1))
  const [seller] = order.content.orderSalemans
  order.content.orderSalemans = [
    { ...seller!, salemanid: 21, percentage: 70 },
    { ...seller!, salemanid: 22, percentage: 30 },
  ]
  order.payRecords = []
  const [before, had] = [tell(), shares()]
  const deposit = { id: 0, order_num: '', createtime: '', money: 100, usedMoney: 100 }
  for (const paymoney of [0.05, 333.35, 333.35]) addPayment(records, order, { paymoney })
  addPayment(records, order, { paymoney: deposit.usedMoney, record_type: 1, order_pay_type: 2 })
  order.financeState = 1
  expect(tell().续费成交额! - before.续费成交额!).toBeCloseTo(766.75)
  voidOrder(records, order, '')
  const after = tell()
  expect(after).toEqual({
    ...before,
    退费金额: accAdd(before.退费金额!, 666.75),
    支出: accAdd(before.支出!, 666.75),
  })
  expect(shares()).toEqual(had)
})

test('what is paid in advance counts once as sold, and nobody owes for an order that was made void', () => {
  const { records } = openSchool()
  const tell = () => figuresAt(records, '11,12,13', year, ['销售业绩']).销售业绩!
  const order = records.orders.find((one) => describeOrder(records, one).arrearsMoney > 100)!
  const before = tell()
  const about = { studentId: order.content.studentid, amount: 1000, reviewerId: 21, remark: '' }
  const deposit = addPrepayment(records, about, records.staff[0]!)
  addPayment(records, deposit, { paymoney: 1000 })
  reviewOrder(records, deposit, 1, '')
  expect(tell()).toBe(before)
  const used = { id: deposit.id, order_num: '', createtime: '', money: 100, usedMoney: 100 }
  usePrepayments(records, order, [{ ...used, djSurplusMoney: 1000 }])
  order.financeState = 1
  expect(tell()).toBe(before + 100 + moneyOf(order).paymoney)
  order.isOwed = true
  voidOrder(records, order, '')
  expect(tell()).toBe(before)
  expect(describeOrder(records, order).arrearsMoney).toBe(0)
})
