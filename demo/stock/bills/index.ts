import type { Seeds } from '../../school'
import choices from './choices'
import lists from './lists'
import saves from './saves'
import shipping, { makeShipments } from './shipping'

export const seeds = {
  suppliers: ({ rows }) =>
    (rows ? ['蓝鲸体育用品', '童画美术材料', '星图教具'] : []).map((name, place) => ({
      id: 1 + place,
      name,
    })),
  countedBy: () => new Map(),
  shipments: makeShipments,
} satisfies Seeds

export const queries = {
  '/pages/warehousing/warehousing': 'mainId=72051&opcode=2&disabled=false',
  '/pages/outofStock/outofStock': 'mainId=72101&opcode=3&type=1',
  '/pages/outofStockNeed/outofStockNeed': 'mainId=1074002&opcode=3&type=4&isNeed=0',
  '/pages/inventory/inventory': 'mainId=72052&opcode=1',
  '/pages/warehouseRecord/warehouseRecord': 'style=0',
  '/pages/warehousingDet/warehousingDet': 'stockType=0',
  '/pages/whorderDet/whorderDet': 'id=76001&tabnum=0',
}

export default [...choices, ...lists, ...saves, ...shipping]
