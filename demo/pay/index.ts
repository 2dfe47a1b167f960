import type { Area } from '../school'
import appeals from './appeals'
import seed from './seed'
import './records'

export default {
  seeds: seed,
  authors: { principal: ['查看全部老师课酬'] },
  replies: [...appeals],
} satisfies Area
