/** Components that other areas place. */
export { default as BuyerAnswers } from './record/BuyerAnswers.vue'
