import { expect, test } from 'vitest'
import { pageTable } from '@/pages'
import { pageUrl } from '@/platform/pageStack'
import { managementGroups, salesFigures, teachingFigures } from './catalogue'
import { listBehind, type Tap } from './drillDown'

const custom = { tabnum: 4, date1: 'A', date2: 'B' }
const week = { ...custom, tabnum: 1 }
const open = (tap: Partial<Tap> & Pick<Tap, 'figure' | 'board'>) => {
  const list = listBehind({ period: custom, authors: [], user: { userId: 7, trueName: '王芳' }, ...tap })
  return list && decodeURI(pageUrl(list.path, list.query)).replace('/pages/', '')
}

const cases: Record<Tap['board'], string> = {
  sales: `
    个人销售业绩 achievement/achievement?pagedata=个人销售业绩&tabnum=4&noDate=0&noDay=0&type=follow&date1=A&date2=B
    我的订单汇总 payOrder/list?tabnum=4&verifyState=1&financeState=1&date1=A&date2=B
    活动毛名单 actStudentList/actStudentList?pagedata=活动毛名单&tabnum=4&type=follow&date1=A&date2=B
    实际出勤人次 chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=4&noDate=0&noDay=0&date1=A&date2=B&followUserId=7&followName=王芳&type=follow
    超30天未出勤 commonStudentList/commonStudentList?pagedata=超30天未出勤&tabnum=0&noDate=1&noDay=1&type=follow
    未出勤学员 commonStudentList/commonStudentList?pagedata=未出勤学员&tabnum=0&noDate=1&noDay=0&type=follow
    15天未跟进 myStudentList/myStudentList?pagedata=15天未跟进&tabnum=4&type=follow&date1=A&date2=B`,
  teaching: `
    应出勤人次 chuqinStudentList/chuqinStudentList?pagedata=应出勤人次&tabnum=4&noDate=0&noDay=0&date1=A&date2=B&cqTeacherId=7&cqTeacherName=王芳&type=teacher
    本月课酬 curriculum/classPayCurriculum?type=teacher
    本月上课数 curriculum/classPayCurriculum?type=teacher
    出勤率 chuqinlv/chuqinlv?tabnum=4&noDate=0&noDay=0&type=teacher&date1=A&date2=B
    回评率 huipinglv/huipinglv?tabnum=4&noDate=0&noDay=0&type=teacher&date1=A&date2=B
    续费预警 xfWarning/xfWarning?a=1&userType=teacher
    未跟进预警 wgjWarning/wgjWarning?a=1&userType=teacher
    待点评学员 afterclassComment/afterclassComment?type=teacher&tabnum=4&date1=A&date2=B
    学员绑定率 hmStudentList/hmStudentList?pagedata=已绑定学员&tabnum=4&noDate=1&noDay=1&followUserId=7
    欠课时学员 myStudentList/myStudentList?pagedata=欠课时学员&tabnum=4&type=teacher&date1=A&date2=B`,
  management: `
    喇叭客户 referralLeaderboard/referralLeaderboard
    销售业绩 cwmenuXsyj/cwmenuXsyj?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    订单汇总 payOrder/list?tabnum=4&verifyState=1&financeState=1&date1=A&date2=B
    回访记录 hmCustomerRecordList/hmCustomerRecordList?pagedata=回访记录&tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    累计欠费金额 cwmenuQiankuan/cwmenuQiankuan?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    活动毛名单 actStudentList/actStudentList?pagedata=活动毛名单&tabnum=4&date1=A&date2=B
    平均满员率 manyuanPage/manyuanPage?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    本月上课数 curriculum/classPayCurriculum?type=all
    待点评学员 afterclassComment/afterclassComment?type=headmaster&tabnum=4&date1=A&date2=B
    续费预警 xfWarning/xfWarning?a=1
    未跟进预警 wgjWarning/wgjWarning?a=1
    出勤率 chuqinlv/chuqinlv?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    回评率 huipinglv/huipinglv?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    实际出勤人次 chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    消耗学费 cpmenu/cpmenu?tabnum=4&noDate=0&noDay=0&pagenum=2&pagedata=消耗学费&date1=A&date2=B
    学费总收入 cwmenuTotal/cwmenuTotalSr?tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    支出 cwmenuTotal/cwmenuTotalZc?tabnum=4&noDate=0&noDay=0&pagenum=2&pagedata=支出&date1=A&date2=B
    应收款 cwmenuTotal/cwmenuTotalYs?tabnum=4&noDate=0&noDay=0&pagenum=4&pagedata=应收款&date1=A&date2=B
    应付款 cwmenuTotal/cwmenuTotalYf?tabnum=4&noDate=0&noDay=0&pagenum=5&pagedata=应付款&date1=A&date2=B
    活动总收入 cwmenuTotal/cwmenuTotalHdsr?tabnum=4&noDate=0&noDay=0&pagenum=5&pagedata=活动总收入&date1=A&date2=B
    收款码收款 cwmenuTotal/cwmenuTotalLssr?tabnum=4&noDate=0&noDay=0&pagenum=5&pagedata=乐刷总收入&date1=A&date2=B
    其他业务收入 cwmenuTotal/cwmenuTotalQtyw?tabnum=4&sourceId=2&noDate=0&noDay=0&pagenum=5&pagedata=其他业务收入&date1=A&date2=B
    现金余额 cwmenuTotal/cwmenuTotalXjye?tabnum=4&noDate=0&noDay=0&pagenum=5&pagedata=现金余额&date1=A&date2=B
    拼团订单 enrollOrderShop/enrollOrderShop?tabnum=4&noDate=0&noDay=0&pageTitle=拼团订单&date1=A&date2=B
    休学学员 hmStudentList/hmStudentList?pagedata=休学学员&tabnum=4&noDate=1&noDay=1
    学员绑定率 hmStudentList/hmStudentList?pagedata=已绑定学员&tabnum=4&noDate=1&noDay=1
    累计体验学员 hmStudentListTy/hmStudentListTy?pagedata=累计体验学员&tabnum=4&noDate=1&noDay=1
    在读学员 hmStudentList/hmStudentList?pagedata=在读学员&tabnum=4&noDate=0&noDay=0&date1=A&date2=B
    退费金额 undefined
    总收入 undefined`,
}

test('each figure opens its list with the parameters that the list reads', () => {
  for (const [board, lines] of Object.entries(cases) as [Tap['board'], string][]) {
    const expected = lines.trim().split(/\s+/)
    const opened = expected.flatMap((figure, place) =>
      place % 2 ? [] : [figure, String(open({ figure, board }))],
    )
    expect(opened).toEqual(expected)
  }
})

test('period, scope and person follow the board and the role', () => {
  const marketer = { authors: ['市场专员'] }
  const adviser = { authors: ['学管师-我的学员'] }
  expect([
    open({ board: 'sales', figure: '生日学员', period: week }),
    open({ board: 'teaching', figure: '待点评学员', period: week }),
    open({ board: 'sales', figure: '实际出勤人次', period: week, ...marketer }),
    open({ board: 'teaching', figure: '实际出勤人次', period: week, ...adviser }),
  ]).toEqual([
    'myStudentList/myStudentList?pagedata=生日学员&tabnum=1&type=follow',
    'afterclassComment/afterclassComment?type=teacher&tabnum=1&date1=A&date2=B',
    'chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=1&noDate=0&noDay=0&type=market',
    'chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=1&noDate=0&noDay=0&renewId=7&renewName=王芳&type=teacher',
  ])
})

test('every figure of the boards leads to a page of the app, or openly to none', () => {
  const boards: [Tap['board'], string[]][] = [
    ['sales', salesFigures],
    ['teaching', teachingFigures],
    ['management', managementGroups.flatMap(({ figures }) => figures)],
  ]
  const paths = pageTable.map(({ path }) => path)
  const dead = boards.flatMap(([board, figures]) =>
    figures.filter((figure) => !paths.includes(`/pages/${open({ board, figure })?.split('?')[0]}`)),
  )
  expect(dead).toEqual(
    '退费金额 剩余课时 活动总订单 商城成交额 秒杀成交额 拼团成交额 投票成交额 砍价成交额 总收入'.split(' '),
  )
})
