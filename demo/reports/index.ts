import type { Area } from '../school'
import performance from './performance'
import './records'

export default {
  seeds: {
    salesTargets: ({ rows }) =>
      new Map(
        rows
          ? [
              [21, 20_000],
              [22, 30_000],
            ]
          : [],
      ),
  },
  queries: {
    '/pages/PerformanceCenter/targetPerformanceCenter': 'userId=22',
    '/pages/achievement/achievement': 'tabnum=2',
    '/pages/cwmenuXsyj/cwmenuXsyj': 'tabnum=2',
    '/pages/PerformanceXyhk/PerformanceXyhk':
      'studentId=1001&tabnum2=2&yearIndex=0&monthIndex=0&pagedata=王子轩',
  },
  authors: {
    principal: [
      ...['排行榜业绩', '校区业绩', '校长个人业绩板块查看', '校长校区业绩板块查看'],
      ...['显示校长个人业绩', '显示校长校区业绩'],
    ],
  },
  replies: performance,
} satisfies Area
