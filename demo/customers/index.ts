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
  replies: [...record, ...care, ...baseInfo, ...booking, ...tabs, ...growth, ...labels, ...staff, ...lists],
} satisfies Area
