/** Components and pickers of the orders for other areas. Whoever needs only data takes it from `data.ts`. */
export { vipCardSelect } from './building/vipCardSelect'
