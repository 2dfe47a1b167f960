/** The forms that the demo school made itself, and a few that were filled in. */
import {
  chooseOption,
  kindOf,
  prepareFields,
  toggleChoice,
  withAnswers,
  type FormField,
} from '../../src/forms/fields'
import type { Customer } from '../customers/records'
import type { Seeds } from '../school'
import { time } from '../time'
import type { FormRecord, SchoolForm } from './records'

const must = { required: 1 }
const choices = (...names: string[]) => ({ radios: names.map((name) => ({ name })) })

const visit: FormField[] = [
  { type: '说明文本', label: '请在通话后当天填写。\n家长不方便时，另约时间再联系。' },
  { type: '手机', label: '联系电话', placeholder: '请输入手机号', ...must },
  {
    type: '单项选择',
    label: '对课程的满意度',
    format: '一行三列',
    ...choices('很满意', '满意', '一般'),
    ...must,
  },
  {
    type: '多项选择',
    label: '最关心什么（最多两项）',
    checkNum: 2,
    format: '一行两列',
    ...choices('学习效果', '老师', '上课时间', '接送与安全'),
  },
  { type: '下拉选择', label: '续费意向', placeholder: '请选择意向', options: ['已决定', '考虑中', '不续费'] },
  { type: '日期选择', label: '下次联系日期', placeholder: '请选择日期' },
  {
    type: '时间段',
    label: '方便接听的时间',
    placeholder: '请选择时间段',
    options: ['上午', '下午', '晚上七点后'],
  },
  { type: '多行输入', label: '沟通内容', placeholder: '家长说了什么？', ...must },
]

const entry: FormField[] = [
  { type: '学员姓名', label: '学员姓名', placeholder: '请输入姓名', ...must },
  { type: '姓名', label: '紧急联系人', placeholder: '请输入姓名', ...must },
  { type: '电话', label: '家庭座机', placeholder: '区号-号码' },
  { type: '邮箱', label: '电子邮箱', placeholder: '用来接收学习报告' },
  { type: '身份证', label: '身份证号', placeholder: '购买保险时需要' },
  { type: '正整数输入', label: '身高（厘米）', placeholder: '请输入整数' },
  { type: '地区选择', label: '家庭住址', addressType: 2, ...must },
  {
    type: '多级下拉',
    label: '希望的教室',
    placeholder: '请选择校区',
    options: [
      {
        value: '星河湾校区',
        children: [
          { value: '一楼', children: [{ value: '画室' }, { value: '舞蹈室' }] },
          { value: '二楼', children: [{ value: '编程教室' }] },
        ],
      },
      { value: '滨江校区', children: [{ value: '篮球馆' }] },
    ],
  },
  { type: '时间选择', label: '最晚接回时间', placeholder: '请选择时间' },
  { type: '单行输入', label: '过敏或用药情况', placeholder: '没有可不填' },
  { type: '图片上传', label: '学员近照' },
]

const progress: FormField[] = [
  { type: '单行输入', label: '本阶段目标', placeholder: '例如：独立完成一幅静物', ...must },
  { type: '单项选择', label: '完成情况', ...choices('超出预期', '已完成', '还需努力'), ...must },
  { type: '多项选择', label: '进步明显的方面', ...choices('专注力', '创造力', '合作', '表达') },
  { type: '图片上传', label: '代表作品' },
  { type: '多行输入', label: '老师寄语', placeholder: '写给家长和孩子的话' },
]

const form = (
  id: number,
  use: SchoolForm['use'],
  title: string,
  formList: FormField[],
  rest: Partial<SchoolForm> & { mpStyle?: Record<string, string> } = {},
): SchoolForm => {
  const { mpStyle, ...texts } = rest
  return {
    id,
    use,
    title,
    content: JSON.stringify({ formList, mpStyle }),
    submitBtnText: '',
    submitSuccessText: '',
    topText: '',
    bottomText: '',
    expire: 0,
    ...texts,
  }
}

const schoolForms: SchoolForm[] = [
  form(301, 'follow', '课后回访表', visit, { submitBtnText: '提交回访', submitSuccessText: '回访已保存' }),
  form(302, 'follow', '入学信息登记', entry, {
    topText: '<p><b>请和家长核对后填写</b></p><p>这些信息只用于教学和接送安全。</p>',
    bottomText: '<p style="text-align:center;color:#979da6">星河教育 · 学员服务部</p>',
  }),
  form(303, 'follow', '暑期营意向调查', visit.slice(1, 3), { expire: 2 }),
  form(304, 'growth', '阶段成长记录', progress, { mpStyle: { title: 'color: #e4463b; font-size: 30rpx' } }),
]

/** Fills in a form: answers by their question. */
export function fillIn(formId: number, answers: Record<string, string>): string {
  const { formList } = JSON.parse(schoolForms.find(({ id }) => id === formId)!.content) as {
    formList: FormField[]
  }
  const fields = prepareFields(formList, { keepLines: true }).map((field) => {
    const chosen = answers[field.label ?? '']
    if (!chosen) return field
    if (kindOf(field)?.input === 'list') {
      return chooseOption(field, (field.options as string[]).indexOf(chosen))
    }
    const places = (field.radios ?? []).flatMap(({ name }, place) => (chosen.includes(name) ? [place] : []))
    return places.reduce<FormField>((done, place) => toggleChoice(done, place) ?? done, {
      ...field,
      value: chosen,
    })
  })
  return JSON.stringify(withAnswers(fields))
}

/** Every sixth customer who has been followed up was asked by a form as well. */
const makeFormRecords = (customers: Customer[]): FormRecord[] =>
  customers
    .filter(({ followTime }, place) => followTime && place % 6 === 1)
    .map(({ id: studentId, tel, mainOwners: [userId = 22] }, place) => ({
      id: 8001 + place,
      formId: 301,
      studentId,
      formListContent: fillIn(301, {
        联系电话: tel,
        对课程的满意度: '满意',
        '最关心什么（最多两项）': '学习效果,老师',
        续费意向: '考虑中',
        沟通内容: '妈妈觉得孩子上课很开心，想了解寒假班的安排。',
      }),
      userId,
      createTime: time(-20 - place, '19:10'),
    }))

export default {
  schoolForms: ({ rows }) => (rows ? schoolForms : []),
  formRecords: ({ customers }) => makeFormRecords(customers),
} satisfies Seeds
