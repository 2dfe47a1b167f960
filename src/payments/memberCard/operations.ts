import { operation } from '@/shell/operation'

const record = {
  source: '',
  /** 1 recharged, 2 consumed, 3 returned. */
  resourceType: 0,
  rechargeIntegral: 0,
  consumeIntegral: 0,
  returnIntegral: 0,
  msg: '',
  createTime: '',
}

export type VipCardRecord = typeof record

export const findCardRecords = operation<{ memberCardId: string; pageNo: number; pageSize: 20 }>()({
  path: 'uniapp/formalStudent/recordList',
  session: 'whole',
  answer: { page: { data: [record], count: 0 } },
})
