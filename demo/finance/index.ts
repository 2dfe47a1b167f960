import type { Area } from '../school'
import applications from './applications'
import ledger from './ledger'
import seeds from './seed'
import totals from './totals'

export default {
  seeds,
  queries: {
    '/pages/cwmenuSq/cwmenuSqFy2': 'tmpId=2',
    '/pages/cwmenuSq/cwmenuDetail': 'id=50007',
    '/pages/cwmenuSp/cwmenuDetail': 'id=50008',
    '/pages/cwmenuTotal/cwmenuTotalPt': 'sourceType=礼包&pagedata=礼包&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalPt/list': 'sourceType=礼包&tabnum=2&shopid=3101',
    '/pages/cwmenuTotal/cwmenuTotalPt/detail': 'sourceType=礼包&id=15031',
    '/pages/cwmenuTotal/cwmenuTotalXjye/list': 'orgId=11&pagedata=星河湾校区',
  },
  replies: [...applications, ...ledger, ...totals],
} satisfies Area
