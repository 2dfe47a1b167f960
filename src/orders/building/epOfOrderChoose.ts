/** Choosing an order of a student on which money is owed. Gives its id. */
import { pickRow } from '@/controls/pickers/pickRow'
import { findOwedOrders } from './operations'

export async function epOfOrderChoose(studentId: number): Promise<number | undefined> {
  const picked = await pickRow({
    title: '请选择欠费订单',
    placeholder: '请输入订单号',
    emptyText: '没有找到数据',
    endText: '',
    async find(searchData, pageNo) {
      const { page } = await findOwedOrders({ searchData, studentId, pageNo, pageSize: 20 })
      return {
        more: page.count > 0,
        rows: page.data.map(({ id, order_num, arrearsMoney }) => ({
          id,
          name: order_num,
          note: `欠款：${arrearsMoney}`,
          owed: true,
        })),
      }
    },
  })
  return picked?.id
}
