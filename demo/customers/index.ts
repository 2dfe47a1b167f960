import type { Area } from '../school'
import baseInfo from './baseInfo'
import booking from './booking'
import care from './care'
import growth from './growth'
import labels from './labels'
import lists from './lists'
import record from './record'
import seeds from './seed'
import staff from './staff'
import tabs from './tabs'

export default {
  seeds,
  queries: {
    '/pages/studentDetail/studentDetail': 'id=1001',
    '/pages/CustomerDet/CustomerDet': 'id=1001',
    '/pages/CustomerDet/studentDetailEdit': 'id=1001',
    '/pages/addcustomerLabel/addcustomerLabel': 'id=1001',
    '/pages/addencouageLabel/addencouageLabel': 'id=1001',
    '/pages/followStudentList/followStudentList': 'followUserId=22',
    '/pages/addvisitrecord/addvisitrecord': 'studentId=1002&id=11021',
    '/pages/appointmentclass/appointmentclass': 'studentid=1002',
    '/pages/CustomerDetFile/CustomerDetFile': 'name=王子轩&id=1001&growid=5001',
    '/pages/CustomerDetFile/CustomerDetFileModel': 'name=王子轩&id=1001&growid=5003',
    '/pages/formFollow/formFollow': 'studentId=1001&formId=301',
    '/pages/formGrowup/formGrowup': 'studentId=1001&formId=304',
  },
  replies: [...record, ...care, ...baseInfo, ...booking, ...tabs, ...growth, ...labels, ...staff, ...lists],
} satisfies Area
