import type { Area } from '../school'
import analysis from './analysis'
import daily from './daily'
import people from './people'
import performance from './performance'
import ranks from './ranks'
import './records'
import statistics from './statistics'
import tuition from './tuition'
import warnings from './warnings'

export default {
  seeds: {
    dailyBoards: () => new Map(),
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
    '/pages/hmDaily/index': 'dbKey=xinghe&userId=21',
    '/pages/hmStudentList/hmStudentList': 'pagedata=在读学员&tabnum=2',
    '/pages/hmStudentListTy/hmStudentListTy': 'pagedata=累计体验学员&tabnum=2&noDate=1',
    '/pages/chuqinStudentList/chuqinStudentList': 'pagedata=应出勤人次&tabnum=2',
    '/pages/myStudentList/myStudentList': 'pagedata=生日学员&tabnum=2',
    '/pages/commonStudentList/commonStudentList': 'pagedata=超7天未出勤&tabnum=0&noDate=1',
    '/pages/actStudentList/actStudentList': 'pagedata=活动毛名单&tabnum=3',
    '/pages/analysisStudent/analysisStudent':
      'pagedata=课包购买频次&tabnum=1&noDate=1&type=1&addTitle=1次&monthIndex=-1&year=2024',
    '/pages/commonStudent/commonStudent': 'pagedata=课包购买频次&tabnum=3&type=1&addTitle=1次',
    '/pages/cpmenu/cpmenu': 'pagenum=2&tabnum=2',
    '/pages/cpmenuDet/cpmenuDet': 'pagedata=限课时课包&pagenum=2&tabnum2=2',
    '/pages/cpmenuDetDetail/cpmenuDetDetail':
      'menuTab=0&packageId=0&studentId=1001&pagedata=王子轩&parentPagedata=限课时课包&tabnum2=2',
    '/pages/hmCustomerRecordList/hmCustomerRecordList': 'pagedata=回访记录&tabnum=2',
    '/pages/statistics/statistics2': 'id=3111&name=三人拼团：两节体验课',
    '/pages/StudentMenu/StudentMenu': 'pagenum=15&pagedata=新增名单&tabnum=0',
    '/pages/attendance/attendance': 'pagenum=13',
    '/pages/xsmenu/xsmenu': 'pagenum=3&pagedata=新访客数&tabnum=0',
    '/pages/xsmenu2/xsmenu2': 'pagenum=1&pagedata=秒杀订单&tabnum=1',
    '/pages/suonaStudent/suonaStudent': 'introducerId=1001',
    '/pages/zhundan/zhundan': 'pagedata=准单数量&tabnum=0&hm=1',
    '/pages/PerformanceCenter/targetPerformanceCenter': 'userId=22',
    '/pages/achievement/achievement': 'tabnum=2',
    '/pages/cwmenuXsyj/cwmenuXsyj': 'tabnum=2',
    '/pages/PerformanceXyhk/PerformanceXyhk':
      'studentId=1001&tabnum2=2&yearIndex=0&monthIndex=0&pagedata=王子轩',
  },
  authors: {
    principal: [
      '排行榜业绩',
      '校区业绩',
      '校长个人业绩板块查看',
      '校长校区业绩板块查看',
      '显示校长个人业绩',
      '显示校长校区业绩',
      '切换跟进人',
      'fx销售漏斗',
      'fx学员三率',
    ],
    sales: ['fx销售漏斗', 'fx学员三率'],
  },
  replies: [
    ...daily,
    ...statistics,
    ...people,
    ...warnings,
    ...ranks,
    ...tuition,
    ...performance,
    ...analysis,
  ],
} satisfies Area
