import type { Area } from '../school'
import appeals from './appeals'
import salary from './salary'
import seed from './seed'
import './records'

export default {
  seeds: seed,
  authors: { principal: ['查看全部老师课酬'] },
  queries: {
    '/pages/wagesRecord/wagesRecord': 'style=0',
  },
  replies: [...appeals, ...salary],
} satisfies Area
