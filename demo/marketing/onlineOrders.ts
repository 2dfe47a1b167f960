/** The online orders, one by one and by teams, and what the boards count of them. */
import * as online from '../../src/marketing/onlineOrders/operations'
import * as shop from '../../src/marketing/shopOrders/operations'
import { pageOf, Refused, reply, sumOf, type School } from '../school'
import { staffName } from '../shell/people'
import { echo, spanOf } from '../workbench/boards'
import { draw } from './pictures'
import {
  describeSale,
  escapedNickname,
  keptOf,
  paidSales,
  salesOf,
  shopKinds,
  wxOrderOf,
  type Sale,
} from './sales'
import { bounds, matches, mayBeSeen, page, teamsOf, totals, type Team } from './search'

const kinds = ['拼团', '秒杀', '在线报课']

/** By the codes of the filter. */
const orderRules: Partial<Record<string, (sale: Sale) => boolean>> = {
  1: ({ checkStatus }) => [1, 2, 3].includes(checkStatus),
  2: ({ checkStatus }) => checkStatus === 4,
  3: ({ checkStatus }) => checkStatus === 0,
  4: ({ checkStatus }) => checkStatus === -1,
}
const refundRules: Partial<Record<string, (sale: Sale) => boolean>> = {
  2: ({ refundMoney, wxPayMoney }) => refundMoney > 0 && refundMoney === wxPayMoney,
  1: ({ refundMoney, wxPayMoney }) => refundMoney > 0 && refundMoney < wxPayMoney,
  // None ever failed.
  '-1': () => false,
}
const isFree = ({ leader }: Team) => leader.checkStatus === 4
const teamRules: Partial<Record<string, (team: Team) => boolean>> = {
  1: (team) => team.state === 'full' && !isFree(team),
  2: ({ state }) => state === 'open',
  3: ({ state }) => state === 'failed',
  4: isFree,
}

type Asked = Record<keyof online.OrdersAsked, string>

const found = (school: School, sales: Sale[], fields: Asked) => {
  const { from, to } = spanOf(fields)
  const orgIds = fields.orgIds.split(',').map(Number)
  return sales.filter(
    (sale) =>
      sale.createTime >= from &&
      sale.createTime < to &&
      orgIds.includes(sale.orgId) &&
      matches(school, sale, fields),
  )
}

const sums = (sales: Sale[], name: 'wxPayMoney' | 'refundMoney') => sumOf(sales.map((one) => one[name]))

const saleOf = (school: School, id: string) => {
  const sale = salesOf(school).find((one) => one.id === Number(id))
  if (!sale) throw new Refused('订单不存在')
  return sale
}

export default [
  reply(online.findOrders, ({ school, user, fields }) => {
    const { status, refundStatus, isArtificial, author, buySourceType } = fields
    const all = salesOf(school)
    const sales = found(school, all, fields)
      .filter(({ campaign }) => campaign.kind === kinds[Number(buySourceType)])
      .filter((sale) => mayBeSeen(sale, user, author))
      .filter((sale) => orderRules[status]?.(sale) ?? true)
      .filter((sale) => refundRules[refundStatus]?.(sale) ?? true)
      .filter((sale) => !isArtificial || (sale.refundMoney > 0 && sale.isArtificial === Number(isArtificial)))
    const ids = new Set(sales.map(({ teamId }) => teamId))
    const byHand = sales.filter((sale) => sale.refundMoney > 0 && sale.isArtificial).length
    const counted = {
      pay: sales.filter(({ payTime }) => payTime).length,
      success: teamsOf(all).filter(({ leader, state }) => ids.has(leader.id) && state === 'full').length,
      free: sales.filter(({ checkStatus }) => checkStatus === 4).length,
      artificialRefund: byHand,
      refund: byHand,
      payMoney: sumOf(sales.map(keptOf)),
    }
    const rows = sales.map((sale) => describeSale(school, sale))
    return { ...page(rows, fields), ...totals(fields, counted), ...bounds(spanOf(fields)) }
  }),
  reply(online.findTeams, ({ school, user, fields }) => {
    const all = salesOf(school)
    const leaders = new Set(found(school, all, fields).map(({ id }) => id))
    const teams = teamsOf(all)
      .filter(({ leader }) => leaders.has(leader.id) && mayBeSeen(leader, user, fields.author))
      .filter((team) => teamRules[fields.status]?.(team) ?? true)
    const rows = teams.map((team) => {
      const { leader, members, state } = team
      return {
        id: leader.id,
        ids: members.map(({ id }) => id).join(','),
        shopid: leader.campaignId,
        status: isFree(team) ? 3 : { full: 1, open: 0, failed: -1 }[state],
        intoGroups: Number(state === 'full'),
        initiatorName: escapedNickname(leader.buyer),
        tel: leader.buyer.tel,
        giftBagName: leader.campaign.name,
        trueName: staffName(school, leader.sellerId),
        people: members.length,
        createTime: leader.createTime,
        wxPayMoney: sums(members, 'wxPayMoney'),
        refundMoney: sums(members, 'refundMoney'),
      }
    })
    const full = teams.filter(({ state }) => state === 'full')
    const counted = {
      isteam: full.length,
      payMoney: sumOf(teams.flatMap(({ members }) => members.map(keptOf))),
    }
    return { ...page(rows, fields), ...totals(fields, counted), ...bounds(spanOf(fields)) }
  }),
  reply(online.findOrder, ({ school, fields }) => ({ res: describeSale(school, saleOf(school, fields.id)) })),
  reply(online.findTeamOrders, ({ school, fields }) => ({
    res: fields.ids.split(',').map((id) => {
      const sale = saleOf(school, id)
      return { ...describeSale(school, sale), headId: sale.teamId === sale.id ? 0 : sale.teamId }
    }),
  })),
  reply(online.makeTeamPoster, ({ school, user, fields, url }) => {
    const { campaign, teamId } = saleOf(school, fields.teamid)
    const missing = campaign.teamSize! - salesOf(school).filter((one) => one.teamId === teamId).length
    const drawn = { title: '一起拼团', line: `${campaign.name} · 还差${missing}人`, hue: 12 }
    const leadsTo = new URL(`/team/${fields.teamid}`, url).href
    return { img: draw(school, `team-${fields.teamid}-${user.userId}`, { ...drawn, from: user, leadsTo }) }
  }),

  reply(shop.findShopOrders, ({ school, fields }) => {
    const span = spanOf(fields)
    const kind = shopKinds[fields.pageData.replace('订单', '')]
    const rows = paidSales(school, fields.orgIds.split(',').map(Number), span)
      .filter(({ campaign }) => campaign.kind === kind)
      .map((sale) => ({
        ...describeSale(school, sale),
        name: sale.buyer.name,
        nickname: escapedNickname(sale.buyer),
        wxOrderId: wxOrderOf(sale),
        buySource: sale.campaign.kind,
      }))
    return { ...echo(span), page: pageOf(rows, fields.pageNo, fields.pageSize) }
  }),
  reply(shop.findShopOrder, ({ school, fields }) => {
    const sale = saleOf(school, fields.orderId)
    const { trueName, ...described } = describeSale(school, sale)
    return {
      bean: {
        ...described,
        name: sale.buyer.name,
        nickname: escapedNickname(sale.buyer),
        number: 1,
        wxOrderId: wxOrderOf(sale),
        salesmanname: trueName,
      },
    }
  }),
]
