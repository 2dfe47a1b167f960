import type { Area } from '../school'
import bench from './bench'
import boards from './boards'
import homeBlocks from './homeBlocks'
import seeds from './seed'

export default { seeds, replies: [...bench, ...boards, ...homeBlocks] } satisfies Area
