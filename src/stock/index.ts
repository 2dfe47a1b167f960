/** Components of the stock that other areas place. */
export { default as GoodsShelf } from './record/GoodsShelf.vue'
