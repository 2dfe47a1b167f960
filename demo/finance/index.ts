import type { Area } from '../school'
import ledger from './ledger'
import totals from './totals'

export default {
  queries: {
    '/pages/cwmenuTotal/cwmenuTotalPt': 'sourceType=礼包&pagedata=礼包&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalPt/list': 'sourceType=礼包&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalPt/detail': 'sourceType=礼包&id=15013',
    '/pages/cwmenuTotal/cwmenuTotalXjye/list': 'orgId=11&pagedata=星河湾校区',
  },
  replies: [...ledger, ...totals],
} satisfies Area
