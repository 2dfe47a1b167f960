import * as operations from '../../src/workbench/operations'
import { decidesRefund } from '../aftersale/refunds'
import { applicationsAwaiting } from '../finance/applications'
import { awaits, isAt } from '../orders/orders'
import { pageOf, Refused, reply, type School } from '../school'
import type { Staff } from '../shell/records'
import type { BenchChoice } from './records'

function choiceOf({ benchChoices }: School, { userId }: Staff, roleId: string): BenchChoice {
  const key = `${userId}/${roleId}`
  const choice = benchChoices.get(key) ?? {}
  benchChoices.set(key, choice)
  return choice
}

const savedNames = ({ text, opened }: { text: string; opened: string }) => ({
  workbenchText: text,
  opened: Number(opened),
})

export default [
  reply(operations.findBench, ({ school, user, fields }) => {
    const { menu, blocks } = choiceOf(school, user, fields.roleId)
    return { workbench: menu, indexbench: blocks }
  }),
  reply(operations.findMenuChoice, ({ school, user, fields }) => ({
    bean: choiceOf(school, user, fields.roleId).menu,
  })),
  reply(operations.saveMenuChoice, ({ school, user, fields }) => {
    choiceOf(school, user, fields.roleId).menu = savedNames(fields)
    return {}
  }),
  reply(operations.findBlockChoice, ({ school, user, fields }) => ({
    bean: choiceOf(school, user, fields.roleId).blocks,
  })),
  reply(operations.saveBlockChoice, ({ school, user, fields }) => {
    choiceOf(school, user, fields.roleId).blocks = savedNames(fields)
    return {}
  }),
  reply(operations.findWaiting, ({ school, user, fields }) => ({
    orderCount: school.orders.filter(
      (order) =>
        awaits(order, user, fields.orgIds) ||
        (isAt(order, fields.orgIds.split(',').map(Number)) && decidesRefund(school, order.id, user.userId)),
    ).length,
    financeCount: applicationsAwaiting(school, user, fields).length,
  })),
  reply(operations.findNewNotices, ({ school }) => ({ gonggaoList: school.notices })),
  reply(operations.findNoticePage, ({ school, fields }) => ({
    page: pageOf(
      school.notices.map((notice) => ({ ...notice, createTimeStr: notice.createTime.slice(0, 10) })),
      fields.pageNo,
      fields.pageSize,
    ),
  })),
  reply(operations.readNotice, ({ school, fields }) => {
    const notice = school.notices.find(({ id }) => id === Number(fields.id))
    if (!notice) throw new Refused('公告不存在或已被删除')
    notice.read = true
    return {
      bean: { title: notice.title, createTimeStr: notice.createTime.slice(0, 16), imageText: notice.content },
    }
  }),
]
