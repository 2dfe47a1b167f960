import type { Area } from '../school'
import bench from './bench'
import boards from './boards'
import homeBlocks from './homeBlocks'
import seeds from './seed'

export default {
  seeds,
  queries: { '/pages/readGonggao/readGonggao': 'id=401' },
  replies: [...bench, ...boards, ...homeBlocks],
} satisfies Area
