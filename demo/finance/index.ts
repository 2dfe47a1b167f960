import type { Area } from '../school'
import applications from './applications'
import ledger from './ledger'
import legacy from './legacy'
import manual from './manual'
import seeds from './seed'
import totals from './totals'

export default {
  seeds,
  queries: {
    '/pages/cwmenuSq/cwmenuSqFy2': 'tmpId=2',
    '/pages/cwmenuSq/cwmenuDetail': 'id=50007',
    '/pages/cwmenuSp/cwmenuDetail': 'id=50008',
    '/pages/cwmenu/cwmenu': 'pagenum=2&pagedata=支出',
    '/pages/cwmenuDet/cwmenuDet': 'pagenum=2&pagedata=手动录入&beginTime=2020-01-01&endTime=2099-12-31',
    '/pages/cwmenuDet/cwmenuDetOnline': 'pagedata=在线收入&tabnum2=3',
    '/pages/financeGet/financeGet': 'type=1',
    '/pages/financeDet/financeDet': 'finance_type=1&id=30001',
    '/pages/financeGetAdd/financeGetAdd': 'flag=0&finance_type=1',
    '/pages/cwmenuTotal/cwmenuTotalPt': 'sourceType=礼包&pagedata=礼包&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalPt/list': 'pagedata=暑期体验礼包&sourceType=礼包&tabnum=2&shopid=3101',
    '/pages/cwmenuTotal/cwmenuTotalPt/detail': 'sourceType=礼包&id=15031',
    '/pages/cwmenuPz/cwmenuPz': 'pagedata=续费&type=1&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalLssr/list': 'pagedata=星河湾校区&orgId=11&tabnum=2',
    '/pages/cwmenuTotal/cwmenuTotalXjye/list': 'orgId=11&pagedata=星河湾校区',
  },
  replies: [...applications, ...ledger, ...legacy, ...manual, ...totals],
} satisfies Area
