/** Label catalogues, the labels of a customer, and the record of a follow-up visit. */
import { findVisit, saveVisit } from '../../src/customers/addvisitrecord/operations'
import { findLabels, saveLabels } from '../../src/customers/labels/operations'
import { nextId, Refused, reply, type School } from '../school'
import { now } from '../time'
import { customerOf, labelsOf, storeLabels } from './record'
import type { FollowUp } from './records'

function visitOf({ followUps }: School, id: string): FollowUp {
  const visit = followUps.find((one) => one.id === Number(id))
  if (!visit) throw new Refused('回访记录不存在或已被删除')
  return visit
}

export default [
  reply(findLabels, ({ school, fields: { customerId, targetType } }) => ({
    tags: school.labelGroups
      .filter(({ type }) => type === Number(targetType))
      .map(({ name, color, tags, single }) => ({
        tagName: name,
        tagColor: color,
        selectType: single ? 1 : 2,
        details: tags.map((tagName) => ({ tagName })),
      })),
    customerTags: customerId ? labelsOf(customerOf(school, customerId), Number(targetType)) : [],
  })),

  reply(saveLabels, ({ school, fields: { id, json } }) => {
    const customer = customerOf(school, id)
    storeLabels(customer, json)
    return { customerTags: labelsOf(customer) }
  }),

  reply(findVisit, ({ school, fields }) => ({ customermarketFollow: visitOf(school, fields.id) })),

  reply(saveVisit, ({ school, fields, user }) => {
    const customer = customerOf(school, fields.studentId)
    if (!fields.communication) throw new Refused('请选择沟通方式')
    if (!fields.visitRecordMsg.trim()) throw new Refused('请填写回访记录')
    const nextFollow = Number(fields.nextFollow) as FollowUp['nextFollow']
    if (nextFollow === 1 && !fields.nextFollowTime) throw new Refused('请选择下次跟进日期')
    const written = {
      communication: fields.communication,
      followStage: fields.followStage ?? '',
      visitRecordMsg: fields.visitRecordMsg,
      visitRecordImgs: fields.visitRecordImgs,
      nextFollow,
      nextFollowTime: fields.nextFollowTime ?? '',
    }
    if (fields.id) {
      Object.assign(visitOf(school, fields.id), written)
      return {}
    }
    const id = nextId(school.followUps, 11000)
    const createTime = now()
    school.followUps.unshift({ id, studentId: customer.id, ...written, userId: user.userId, createTime })
    customer.followTime = createTime
    return {}
  }),
]
