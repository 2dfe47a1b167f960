import type { Area } from '../school'
import appeals from './appeals'
import seed from './seed'
import salary from './salary'
import './records'

export default {
  seeds: seed,
  authors: { principal: ['查看全部老师课酬'] },
  queries: {
    '/pages/wagesRecord/wagesRecord': 'style=0',
  },
  replies: [...appeals, ...salary],
} satisfies Area
