import type { Area } from '../school'
import seeds from './seed'

export default { seeds, replies: [] } satisfies Area
