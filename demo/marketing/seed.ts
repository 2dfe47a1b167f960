import type { Customer } from '../customers/records'
import { pick, times } from '../made'
import type { Seeds } from '../school'
import { time } from '../time'
import type { Campaign, GiftBagOrder, Poster } from './records'
import { buy, buyTogether } from './sales'

const campaigns: Campaign[] = [
  { id: 3101, kind: '礼包', name: '暑期体验礼包（含3节体验课与美术工具箱）', price: 99, bonus: 10 },
  { id: 3102, kind: '秒杀', name: '亲子活动门票', price: 38, bonus: 3 },
  { id: 3103, kind: '砍价', name: '编程体验营', price: 19.9, bonus: 2 },
  { id: 3104, kind: '秒杀', name: '9.9元美术体验课', price: 9.9, bonus: 2 },
  {
    id: 3111,
    kind: '拼团',
    name: '三人拼团：两节体验课',
    price: 29.9,
    bonus: 5,
    teamSize: 3,
    leaderFree: true,
  },
  { id: 3112, kind: '拼团', name: '好友同行篮球训练营', price: 68, bonus: 8, teamSize: 2 },
]

const alone = campaigns.filter(({ teamSize }) => !teamSize)
const together = campaigns.filter(({ teamSize }) => teamSize)

function makeOrders(customers: Customer[]): GiftBagOrder[] {
  const orders: GiftBagOrder[] = []
  // The newest team still waits for its third member.
  times(customers.length ? 12 : 0, (week) => {
    const first = (week * 5) % customers.length
    const buyers = customers.slice(first, first + pick([2, 3, 4, 1], week))
    buyTogether(orders, pick(together, week), buyers, time(-week * 6, '08:40'), week > 0)
  })
  customers.forEach((customer, place) => {
    if (customer.customerSource === '线上活动') buy(orders, pick(alone, place), customer, customer.createTime)
    times(place % 3 === 1 ? 1 + ((place * 7) % 12) : 0, (row) => {
      const order = buy(orders, pick(alone, row), customer, time(-row * 11, '08:18'))
      if (row % 4 === 3) Object.assign(order, { payTime: '', wxPayMoney: 0, checkStatus: 0 })
      if (row === 2) Object.assign(order, { refundMoney: 10, isArtificial: 1, checkStatus: 2 })
    })
  })
  return orders
}

const posters: Poster[] = [
  { id: 3201, type: '招生', title: '秋季班招生', line: '小班授课 · 免费体验一节', hue: 8 },
  { id: 3202, type: '招生', title: '美术体验周', line: '带孩子画一幅自己的画', hue: 200 },
  { id: 3203, type: '招生', title: '少儿编程', line: '从第一行代码开始', hue: 260 },
  { id: 3204, type: '节日', title: '六一快乐', line: '愿每个孩子都被看见', hue: 40 },
  { id: 3205, type: '节日', title: '中秋团圆', line: '月圆人团圆', hue: 230 },
  { id: 3206, type: '活动', title: '期末作品展', line: '邀请您来看孩子的作品', hue: 150 },
]

export default {
  campaigns: () => campaigns,
  giftBagOrders: ({ customers }) => makeOrders(customers),
  posters: ({ rows }) => (rows ? posters : []),
} satisfies Seeds
