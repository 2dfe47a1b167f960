import { expect, test } from 'vitest'
import { pageTable } from '@/pages'
import { pageUrl } from '@/platform/pageStack'
import { groupsOf, lookOf, menuNames, menuPages, openingOf } from './menu'

const place = { authors: [], userId: 7, orgId: '3,5', ordersWaiting: false }
const urlOf = (name: string, more = {}) => pageUrl(...openingOf(name, { ...place, ...more }))

/** Label, when it is not the name, and address of every entry. */
const entries: [name: string, url: string, label?: string][] = [
  ['我的课酬', 'curriculum/teacherPayCurriculum'],
  ['我的课酬标准版', 'curriculum/classPayCurriculum', '我的课酬'],
  ['我的申请', 'cwmenuSq/cwmenuSq'],
  ['班级管理', 'myClasses/myClasses'],
  ['临时排课', 'QuickScheduling/QuickScheduling'],
  ['分享名片', 'workerPosterDet/workerPosterDet?activeOrg=3,5'],
  ['家长回评', 'parentEvaluation/parentEvaluation'],
  ['学员点评', 'commentListByFollow/commentListByFollow'],
  ['课后点评', 'afterclassComment/afterclassComment'],
  ['财务收入', 'cwmenuTotal/cwmenuTotalSr?tabnum=1&noDate=0&noDay=0'],
  ['财务支出', 'cwmenuTotal/cwmenuTotalZc?tabnum=1&noDate=0&noDay=0&pagenum=2&pagedata=支出'],
  ['订单冲红', 'financeGet/financeGet?type=7'],
  ['学员档案', 'studentFiles/studentFiles'],
  ['我的客户', 'namelistlibrary/namelistlibrary?tab=1'],
  ['新建毛名单', 'newCustomerDet/newCustomerDet'],
  ['缴费订单', 'payOrder/list?tab=0'],
  ['审批', 'cwmenuSp/cwmenuSp'],
  ['退费', 'refund/refund'],
  ['我的课表', 'curriculum/tvlMiniCurriculum?isMine=1'],
  ['课程表', 'curriculum/tvlMiniCurriculum'],
  ['扫码消课', 'ScanEliminatingclass/ScanEliminatingclass', '扫码销课'],
  ['通知公告', 'Notice/Notice'],
  ['点名消课', 'RollcallEliminatingclass/RollcallEliminatingclass', '点名销课'],
  ['布置作业', 'arrangeWork/arrangeWork'],
  ['名单库', 'namelistlibrary/namelistlibrary'],
  ['报名缴费', 'enrollPay/enrollPay'],
  ['批量延期', 'extendApply/extendApplyPage', '批量改期'],
  ['补交欠款', 'registrationFree/registrationBJQK'],
  ['宣传海报', 'posters/posters'],
  ['私教排课', 'privateQuickScheduling/privateQuickScheduling'],
  ['排课', 'Scheduling/Scheduling'],
  ['活动订单', 'onlineOrder/onlineOrder'],
  ['库存管理', 'stockManage/stockManage'],
  ['出入库申请', 'stockManage/stockManageApply'],
  ['库存审批', 'stockManage/stockManageApprove'],
  ['盘点', 'stockManage/action/stockManageAction2CGRK?yewuType=2'],
  ['要货申请', 'goods/apply/apply'],
  ['要货审批', 'goods/approve/approvePage'],
  ['缺货管理', 'stockManage/stockManageCheckOut'],
  ['数据统计', 'statistics/statistics'],
  ['上课签到', 'RollcallSignin/RollcallSignin'],
  ['跟进学员', 'followStudentList/followStudentList?my=1&followUserId=7'],
  ['数据模板', 'copyGroupData/copyGroupData'],
]

test('every entry has its name and opens its page', () => {
  expect(menuNames.map((name) => [name, decodeURIComponent(urlOf(name)), lookOf(name).label])).toEqual(
    entries.map(([name, url, label = name]) => [name, `/pages/${url}`, label]),
  )
  const routes = pageTable.map(({ path }) => path)
  expect(routes).toEqual(expect.arrayContaining(menuNames.map((name) => urlOf(name).split('?')[0])))
})

test('where an entry leads may depend on the role and on what waits', () => {
  expect(urlOf('跟进学员', { authors: ['全部跟进学员'] })).toBe('/pages/orgUserPage/orgUserPage')
  expect(urlOf('缴费订单', { ordersWaiting: true })).toBe('/pages/payOrder/list?tab=1')
  expect(urlOf('缴费订单', { ordersWaiting: undefined })).toBe('/pages/payOrder/list')
})

test('entries stand eight to a page, and in the groups that have some', () => {
  expect(menuPages(menuNames.slice(0, 9)).map(({ length }) => length)).toEqual([8, 1])
  expect(groupsOf(['审批', '缴费订单', '退费', '报名缴费'])).toEqual([
    { title: '营销管理', names: ['报名缴费', '缴费订单'] },
    { title: '内务管理', names: ['审批'] },
  ])
})
