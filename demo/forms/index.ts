import * as operations from '../../src/forms/operations'
import type { FilledForm } from '../../src/forms/operations'
import { pageOf, Refused, reply, type Area, type Call, type School } from '../school'
import { now } from '../time'
import type { SchoolForm } from './records'
import seeds from './seed'

export const formsFor = ({ schoolForms }: School, use: SchoolForm['use']) =>
  schoolForms.filter((form) => form.use === use)

/** Keeps a filled-in form: a new record, or new answers of an old one. */
function keep({ school, fields, user }: Call<FilledForm>) {
  const { formId, recordId, formList, studentId } = fields
  const form = school.schoolForms.find(({ id }) => id === Number(formId))
  if (!form) throw new Refused('表单不存在')
  if (form.expire) throw new Refused('表单不在提交日期内')
  const customer = school.customers.find(({ id }) => id === Number(studentId))
  if (!customer) throw new Refused('客户不存在')
  const record = school.formRecords.find(({ id }) => id === Number(recordId))
  if (recordId && !record) throw new Refused('记录不存在')
  if (record) {
    record.formListContent = formList
    return {}
  }
  school.formRecords.push({
    id: 8001 + school.formRecords.length,
    formId: form.id,
    studentId: customer.id,
    formListContent: formList,
    userId: user.userId,
    createTime: now(),
  })
  if (form.use === 'follow') customer.followTime = now()
  return {}
}

export default {
  seeds,
  replies: [
    reply(operations.findForm, ({ school, fields }) => {
      const record = school.formRecords.find(({ id }) => id === Number(fields.recordId))
      const form = school.schoolForms.find(({ id }) => id === (record?.formId ?? Number(fields.formId)))
      if (!form) return {}
      const texts = { useTopText: form.topText ? 1 : 0, useBottomText: form.bottomText ? 1 : 0 }
      return { bean: { ...form, ...texts }, record, expire: form.expire }
    }),
    reply(operations.saveForm, keep),
    reply(operations.saveGrowthForm, keep),
    reply(operations.findFormPage, ({ school, fields }) => ({
      page: pageOf(formsFor(school, 'follow'), fields.pageNo, fields.pageSize),
    })),
  ],
} satisfies Area
