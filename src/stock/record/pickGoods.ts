/** Asks for goods of a warehouse, format by format. */
import { showOver } from '@/platform/prompts'
import GoodsPicker from './GoodsPicker.vue'
import type { WarehouseGoods } from './operations'

/** Lets the user tick goods of a warehouse, where those that hold are ticked. Gives nothing when he left the picker. */
export const pickGoods = (warehouseId: number, value: readonly WarehouseGoods[]) =>
  showOver<WarehouseGoods[]>(GoodsPicker, { warehouseId, value })
