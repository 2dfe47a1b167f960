import { expect, test } from 'vitest'
import {
  chooseOnLevel,
  chooseOnly,
  chooseOption,
  prepareFields,
  severalLevel,
  toggleChoice,
  toggleOnLevel,
  withAnswers,
  wrongAnswer,
  type FormField,
  type Preparation,
} from './fields'

const prepared = (field: FormField, preparation?: Preparation) => prepareFields([field], preparation)[0]!
const answer = (field: FormField) => withAnswers([field])[0]!.value

const radios = [{ name: '美术' }, { name: '篮球' }, { name: '编程' }]
const tree = [
  {
    value: '星河湾',
    children: [{ value: '一楼', children: [{ value: '画室' }, { value: '舞室' }] }, { value: '二楼' }],
  },
  { value: '滨江' },
]
const region = ['浙江省', '杭州市', '滨江区']

/** Each kind: what the user does with it, the answer that is saved, and one that is refused. */
test.each<{
  type: string
  given?: Partial<FormField>
  filled: (field: FormField) => FormField
  saved: string
  refused?: [value: string, text: string]
}>([
  ...['单行输入', '多行输入', '姓名', '学员姓名', '图片上传'].map((type) => ({
    type,
    filled: (field: FormField) => ({ ...field, value: '乐乐' }),
    saved: '乐乐',
  })),
  ...(
    [
      ['手机', '13800001001', '12800001001', '格式不正确'],
      ['电话', '0571-88886666', '888866', '格式不正确'],
      ['邮箱', 'le.le@mail.com', 'le.le@mail', '格式不正确'],
      ['身份证', '33010220150305123X', '3301022015030512', '格式不正确'],
      ['正整数输入', '12', '012', '只能输入正整数'],
    ] as const
  ).map(([type, value, wrong, text]) => ({
    type,
    filled: (field: FormField) => ({ ...field, value }),
    saved: value,
    refused: [wrong, text] as [string, string],
  })),
  { type: '日期选择', filled: (field) => ({ ...field, value: '2024-03-05' }), saved: '2024-03-05' },
  { type: '时间选择', filled: (field) => ({ ...field, value: '09:30' }), saved: '09:30' },
  ...['下拉选择', '时间段'].map((type) => ({
    type,
    given: { placeholder: '请选择', options: ['上午', '下午'] },
    filled: (field: FormField) => chooseOption(field, 2),
    saved: '下午',
  })),
  {
    type: '多级下拉',
    given: { placeholder: '请选择', options: tree },
    filled: (field) => chooseOnLevel(field, 1, 1),
    saved: '星河湾,一楼,画室',
  },
  {
    type: '地区选择',
    given: { addressType: 1 },
    filled: (field) => ({ ...field, region }),
    saved: '浙江省,杭州市,滨江区',
  },
  {
    type: '地区选择',
    given: { addressType: 2 },
    filled: (field) => ({ ...field, region, detailValue: '江南大道1号' }),
    saved: '浙江省,杭州市,滨江区 江南大道1号',
  },
  { type: '单项选择', given: { radios }, filled: (field) => chooseOnly(field, 1), saved: '篮球' },
  {
    type: '多项选择',
    given: { radios },
    filled: (field) => toggleChoice(toggleChoice(field, 2)!, 0)!,
    saved: '美术,编程',
  },
])(
  '$type is answered, required, checked, and the same after it was saved',
  ({ type, given, filled, saved, refused }) => {
    const blank = prepared({ type, label: '问题', value: '旧', required: 1, ...given })
    expect(answer(blank)).toBe('')
    expect(wrongAnswer([blank])).toBe('问题不能为空')
    expect(wrongAnswer([{ ...blank, required: 0 }])).toBeUndefined()

    const done = filled(blank)
    expect(wrongAnswer([done])).toBeUndefined()
    const stored = JSON.parse(JSON.stringify(withAnswers([done]))) as FormField[]
    expect(stored[0]!.value).toBe(saved)
    expect(JSON.parse(JSON.stringify(withAnswers(stored)))).toEqual(stored)

    if (refused) expect(wrongAnswer([{ ...done, value: refused[0] }])).toBe(`问题${refused[1]}`)
  },
)

test.each<[string, string, boolean]>([
  ['电话', '(0571)88886666', true],
  ['电话', '8888666', true],
  ['邮箱', 'lele@mail.com.cn', true],
  ['邮箱', 'lele@mail.local', false],
  ['身份证', 'A123456(7)', true],
  ['正整数输入', '0', false],
])('%s: %s passes: %s', (type, value, passes) => {
  expect(wrongAnswer([{ type, value }]) === undefined).toBe(passes)
})

test('an explanation is never missing, and keeps its lines where the form wants it', () => {
  const note = { type: '说明文本', label: '第一行\n第二行', required: 1 }
  expect(wrongAnswer([prepared(note)])).toBeUndefined()
  expect(prepared(note).label).toBe(note.label)
  expect(prepared(note, { keepLines: true }).label).toBe('<pre>第一行\n第二行</pre>')
})

test('the first wrong answer is told; a region without its address in words is one', () => {
  const fields = [
    { type: '地区选择', label: '住址', required: 1, addressType: 2, region, detailValue: ' ' },
    { type: '单行输入', label: '姓名', required: 1 },
  ]
  expect(wrongAnswer(fields)).toBe('住址详细地址不能为空')
  expect(wrongAnswer([{ ...fields[0]!, required: 0 }, fields[1]!])).toBe('姓名不能为空')
})

test('a choice can be taken back, and no more can be made than allowed', () => {
  const one = chooseOnly(chooseOnly({ type: '单项选择', radios }, 0), 2)
  expect(answer(one)).toBe('编程')
  expect(answer(chooseOnly(one, 2))).toBe('')

  const two = toggleChoice(toggleChoice({ type: '多项选择', radios, checkNum: 2 }, 0)!, 1)!
  expect(toggleChoice(two, 2)).toBeUndefined()
  expect(answer(toggleChoice(toggleChoice(two, 0)!, 2)!)).toBe('篮球,编程')

  const list = chooseOption(prepared({ type: '时间段', placeholder: '请选择', options: ['上午'] }), 1)
  expect(chooseOption(list, 0).value).toBe('')
})

test('a choice on a level of a cascade keeps those above and starts those below anew', () => {
  const blank = prepared({ type: '多级下拉', placeholder: '请选择', options: tree })
  const whole = chooseOnLevel(chooseOnLevel(blank, 1, 1), 3, 1)
  expect(whole.value).toBe('星河湾,一楼,舞室')
  expect(chooseOnLevel(whole, 2, 1).value).toBe('星河湾,二楼')
  expect(chooseOnLevel(whole, 2, 0)).toBe(whole)
  const emptied = chooseOnLevel(whole, 1, 0)
  expect([emptied.value, emptied.options2]).toEqual(['', []])
})

test("several may be chosen on a cascade's deepest level, where both form and definition allow it", () => {
  const definition = { type: '多级下拉', placeholder: '请选择', options: tree, lastCheckbox: '1' }
  expect(severalLevel(chooseOnLevel(prepared(definition), 1, 1))).toBeUndefined()
  const field = chooseOnLevel(prepared(definition, { severalOnLastLevel: true }), 1, 1)
  expect(severalLevel(field)).toBe(3)
  const both = toggleOnLevel(toggleOnLevel(field, 3, 0), 3, 1)
  expect(both.value).toBe('星河湾,一楼,画室 | 舞室')
  expect(toggleOnLevel(toggleOnLevel(both, 3, 0), 3, 1).value).toBe('星河湾,一楼')
  expect(severalLevel(chooseOnLevel(both, 2, 1))).toBeUndefined()
})

test('a new form starts with the known number and without choices that its definition forgot to clear', () => {
  const [tel, list] = prepareFields(
    [
      { type: '手机', value: '1' },
      { type: '下拉选择', placeholder: '请选择', options: ['上午'], checked: 1, value: '上午' },
    ],
    { tel: '13800001001' },
  )
  expect(tel!.value).toBe('13800001001')
  expect(list).toMatchObject({ checked: 0, value: '', options: ['请选择', '上午'] })
})

test('what the server sends as null counts as missing', () => {
  const unset = { placeholder: null, options: null, radios: null, region: null, label: null }
  const types = ['下拉选择', '多级下拉', '地区选择', '单项选择', '多项选择', '说明文本']
  const fields = types.map((type) => ({ type, ...unset }) as unknown as FormField)
  expect(wrongAnswer(prepareFields(fields, { keepLines: true }))).toBeUndefined()
})

test('saved answers whose choices are missing stand, and what the app does not know is kept', () => {
  const saved = [
    { type: '单项选择', value: '篮球' },
    { type: '地区选择', addressType: 1, value: '浙江省,杭州市,滨江区' },
    { type: '手写签名', value: 'sign.png', colour: 'blue' },
  ]
  expect(withAnswers(saved)).toEqual(saved)
})
