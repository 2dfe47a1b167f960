/** What the sample workbench shows. Nothing here comes from a server. */
import type { Params } from '@/platform/pageStack'

export const roles = ['销售', '教练', '校长', '仓管']

/** A page, below `/pages/`, with its query. */
type Target = readonly [page: string, query?: Params]
export interface Entry {
  text: string
  to?: Target
  /** Tells no change. */
  steady?: boolean
}

const targets: Record<string, Target> = {
  新建名单: ['addnamelist/addnamelist'],
  报名缴费: ['studentenrolment/studentenrolment'],
  报名订单: ['signuporder/signuporder'],
  名单库: ['namelistlibrary/namelistlibrary'],
  学习圈: ['learningcircle/learningcircle'],
  宣传海报: ['posters/posters'],
  BOSS信箱: ['BOSSmailbox/BOSSmailbox'],
  申请审批: ['applicationAudit/applicationAudit'],
  通知公告: ['Notice/Notice'],
  扫码销课: ['ScanEliminatingclass/ScanEliminatingclass'],
  点名销课: ['RollcallEliminatingclass/RollcallEliminatingclass'],
  快速排课: ['QuickScheduling/QuickScheduling'],
  我的课表: ['curriculum/curriculum'],
  课程表: ['curriculum/curriculum'],
  课后点评: ['afterclassComment/afterclassComment'],
  布置作业: ['arrangeWork/arrangeWork'],
  家长评价: ['parentEvaluation/parentEvaluation'],
  星级点评: ['starRating/starRating', { saianstar: 0 }],
  赛事记录: ['starRating/starRating', { saianstar: 1 }],
  计算工资: ['calculationWages/calculationWages'],
  入库: ['warehousing/warehousing'],
  出库: ['outofStock/outofStock'],
  调拨: ['allocation/allocation'],
  发货: ['warehouseOrder/warehouseOrder', { style: 0 }],
  查库存: ['checkWarehouse/checkWarehouse'],
}

/** By role, in pages. A "1" behind a name is its mark. */
export const menus = [
  ['新建名单 报名缴费 报名订单 分享名片 名单库 学习圈 宣传海报 BOSS信箱 申请审批1 通知公告1'],
  [
    '扫码销课 点名销课 快速排课 我的课表 我的学员 课后点评 布置作业 家长评价 星级点评 赛事记录',
    '学习圈 宣传海报 BOSS信箱 申请审批 通知公告',
  ],
  ['申请审批1 宣传海报 课程表 分享名片 学习圈 BOSS信箱1 计算工资 通知公告1'],
  ['入库 出库 调拨 发货 查库存 BOSS信箱1 申请审批1 通知公告1'],
].map((pages) =>
  pages.map((page) =>
    page.split(' ').map((name) => {
      const text = name.replace('1', '')
      return { text, mark: name === text ? undefined : 1, to: targets[text] }
    }),
  ),
)

export const notices = ['本周五下午两点召开教研会', '新学期教材已到货，请各校区领取']

export const shipping = ['待发货', '待发货', '退款售后', '物流异常'].map((text, style) => ({
  text,
  to: ['warehouseOrder/warehouseOrder', { style }] as const,
}))

const list =
  (page: string) =>
  (text: string, pagenum: number, pagedata: string, tabnum?: number): Entry => ({
    text,
    to: [page, { pagenum, pagedata, tabnum }],
  })
const students = list('StudentMenu/StudentMenu')
const online = list('xsmenu/xsmenu')
const orders = list('xsmenu2/xsmenu2')
const money = list('cwmenu/cwmenu')

const attendance: Entry = { text: '学员出勤率', to: ['attendance/attendance', { pagenum: 13 }] }
const parents: Entry = { text: '家长点评', to: ['parentEvaluation/parentEvaluation'] }
const stockValue: Entry = {
  text: '库存金额',
  to: ['stockMoney/stockMoney', { pagenum: 1, pagedata: '库存金额' }],
}
const nearDeals = students('准单数量', 35, '准单客户')

/** The figures of "我的学员", by role. */
export const ownFigures: Entry[][] = [
  [
    '新增毛名单',
    '邀约学员',
    '体验学员',
    '成交学员',
    '续费学员',
    '生日学员',
    '到期学员',
    '欠费学员',
    '过期学员',
  ].map((text, pagenum) => students(text, pagenum, text, 1)),
  [
    { text: '待考勤学员', to: ['studentattendance/studentattendance'] },
    { text: '待点评学员', to: ['afterclassComment/afterclassComment'] },
    students('待续费学员', 11, '待续费学员', 1),
    students('未出勤学员', 12, '未出勤学员', 1),
    attendance,
    students('生日学员', 14, '生日学员', 1),
    students('未排课学员', 40, '未排课学员', 1),
  ],
]

export const dealFigures: Entry[] = [nearDeals, { text: '准单金额' }]

/** The headmaster's tabs. Summaries stand above the other figures, and `against` says what they are compared with. */
export const boards: { title: string; against?: string; summaries: Entry[]; figures: Entry[] }[] = [
  {
    title: '重点关注',
    summaries: [],
    figures: [
      students('今日新增名单', 15, '新增名单', 0),
      students('今日体验', 18, '体验学员', 0),
      students('今日新报学员', 19, '新报学员', 0),
      students('今日续费学员', 4, '续费学员', 0),
      online('今日销课人次', 1, '销课人次', 0),
      { text: '今日未点评', to: ['noComment/noComment'] },
      online('本月毛利', 2, '毛利', 2),
      students('剩余课时', 34, '剩余课时', 0),
      stockValue,
      online('今日在线成交额', 3, '在线成交额', 0),
      parents,
    ],
  },
  {
    title: '销售',
    against: '对比昨日',
    summaries: [{ text: '成交总额' }],
    figures: [
      students('今日新增名单', 15, '新增名单', 0),
      students('今日沟通', 16, '沟通学员', 0),
      students('今日邀约', 17, '邀约学员', 0),
      students('今日体验', 18, '体验学员', 0),
      ...dealFigures,
      students('今日新报学员', 19, '新报学员', 0),
      students('今日续费学员', 4, '续费学员', 0),
      students('到期学员', 23, '到期学员', 0),
      students('累计欠费学员', 24, '累计欠费学员', 0),
      students('累计欠费金额', 25, '累计欠费金额', 0),
      students('累计过期学员', 26, '累计过期学员', 0),
      students('今日退费学员', 21, '退费学员', 0),
      students('今日退费金额', 22, '退费金额', 0),
      { text: '喇叭客户', to: ['referralLeaderboard/referralLeaderboard'] },
    ],
  },
  {
    title: '教务',
    summaries: ['累计学员人数', '课消人次', '今日销课人数', '今日耗课金额'].map((text) =>
      online(text, 1, '课消人次', 0),
    ),
    figures: [
      students('今日应出勤', 27, '应出勤', 0),
      students('今日实际出勤', 28, '实际出勤', 0),
      attendance,
      students('今日回访', 29, '回访学员', 0),
      { text: '今日未点评', to: ['noComment/noComment'] },
      students('今日生日学员', 30, '生日学员', 0),
      students('超7日未出勤', 31, '超7日未出勤', 0),
      students('超14日未出勤', 32, '超14日未出勤', 0),
      students('超30天未出勤', 33, '超30天未出勤', 0),
      students('剩余课时', 34, '剩余课时', 0),
      parents,
      { ...students('未排课学员', 40, '未排课学员', 1), steady: true },
    ],
  },
  {
    title: '线上',
    against: '对比昨日',
    summaries: [online('在线成交额', 2, '在线成交额', 0)],
    figures: [
      online('今日浏览量', 3, '浏览量', 0),
      online('今日访客UV', 3, '访客数', 0),
      online('今日新访客', 3, '新访客数', 0),
      ...['商城', '秒杀', '拼团', '砍价'].flatMap((kind, tabnum) => [
        orders(`今日${kind}订单`, 1, `${kind}订单`, tabnum),
        orders(`今日${kind}成交额`, 1, `${kind}成交额`, tabnum),
      ]),
    ],
  },
  {
    title: '财务',
    against: '对比上月同期',
    summaries: [online('当月毛利', 2, '毛利', 2)],
    figures: [
      ...['收入', '支出', '借款', '应收款', '应付款'].map((name, place) =>
        money(`本月${name}`, place + 1, name),
      ),
      stockValue,
    ],
  },
]

/** Figures that the home can show; a "*" marks those that it does. */
export const options = Object.entries({
  销售统计:
    '今日新增名单* 今日销售沟通 今日邀约人数 今日体验人数* 准单数量 准单金额 今日新报学员* 今日续费学员* ' +
    '今日退费学员 今日退费金额 到期学员 累计欠费学员 累计欠费金额 累计过期学员 喇叭客户',
  教务统计:
    '今日课消人次* 当前剩余课时* 今日应出勤 今日实际出勤 今日教练回访 今日课后未点评* 今日生日学员 超7天未出勤 ' +
    '超14天未出勤 超30天未出勤 家长评分* 未排课学员',
  线上统计:
    '今日在线成交额* 今日浏览量PV 今日访客UV 今日新访客 今日商城订单 今日商城成交额 今日秒杀订单 今日秒杀成交额 ' +
    '今日拼团订单 超30今日拼团成交额 今日砍价订单 今日砍价成交额',
  财务统计:
    '本月毛利* 本月收入 本月支出 本月应收款 本月应付款 本月借款 当前库存金额* 今日生日学员 超7天未出勤 ' +
    '超14天未出勤 超30天未出勤 家长评分*',
}).map(([heading, names]) => ({ heading, names: names.split(' ') }))

const people = '安小米 白一帆 程果果 丁乐乐 方圆 顾星辰 何苗苗 江小鱼'.split(' ')

/** Intentions, by level. */
export const levels = ['意向度高', '有希望', '不清楚意向', '有点黄了', '拒绝了']

export interface Customer {
  name: string
  /** Days since the last follow-up, and without attendance. */
  gj: number
  cql?: number
  /** Intention from 0 (high) to 4 (refused); 5: dealt. */
  yxd: number
  /** 1: followed by the user. */
  gz: number
}

const prospects = people.map((name, place): Customer => ({
  name,
  gj: place % 3,
  yxd: place % 5,
  gz: place % 2,
}))
const dealt = (from: number) =>
  people.slice(0, 6).map((_, place): Customer => ({
    name: people[(place + from) % people.length]!,
    gj: (place + from) % 4,
    cql: (place % 3) * 7,
    yxd: 5,
    gz: from % 2,
  }))

/** The customer lists of each role, by tab. */
export const customers: { title: string; rows: Customer[] }[][] = [
  [
    { title: '准客户', rows: prospects },
    { title: '成交客户', rows: dealt(2) },
    { title: '关注客户', rows: dealt(5) },
  ],
  [
    { title: '我的学员', rows: dealt(0) },
    { title: '关注学员', rows: dealt(3) },
  ],
  [],
  [],
]

export const referrers = people.slice(0, 3).map((name, place) => ({ name, sum: String(9 - place * 2) }))

export const stock = [
  ['训练服', 68, 128, 40],
  ['训练鞋', 95, 189, 22],
  ['美术工具箱', 54, 108, 31],
  ['水彩颜料', 18, 36, 75],
  ['儿童画架', 60, 119, 12],
  ['编程教材', 25, 58, 90],
  ['5号篮球', 40, 79, 18],
] as const

const staffOf = (count: number) =>
  Array.from({ length: count }, (_, place) => ({
    name: `${people[place % people.length]}老师`,
    post: `销售部-${place ? '销售员' : '销售经理'}`,
  }))
export const campuses = [
  { name: '第一校区', staff: staffOf(4) },
  { name: '第二校区', staff: staffOf(4) },
  { name: '第三校区', staff: staffOf(15) },
]
