/** The QR payment of the classic enrolment forms, which hear of it by `setPayStatus`. */
import { onUnload, usePage } from '@/platform/page'
import { topPage } from '@/platform/pageStack'
import { showToast } from '@/platform/prompts'
import { changedData } from '@/shell/changedData'
import { drawClassicCode, findPayLink, paid, useQrPayment } from '../record/qrPayment'
import './offers'

export interface ClassicPayment {
  /** Pixels of the picture's side. */
  size: number
  orderType?: 1
  /** What follows once the form knows that it is paid. */
  leave: () => Promise<unknown>
}

export function useClassicPayment({ size, orderType, leave }: ClassicPayment) {
  const { $beforePage, page, query } = usePage()
  const { orderId = '', amount = '', goodsName = '', orgId = '', opType = '' } = query

  let isPaid = false
  function report() {
    changedData({ order: orderId, customer: true, coursePackage: true })
    $beforePage()?.setPayStatus?.(true)
  }

  async function finish() {
    payment.stop()
    isPaid = false
    report()
    await leave()
  }
  // Also when the user leaves by another way than "paid": else the form would ask for the money again.
  onUnload(() => isPaid && report())

  const payment = useQrPayment({
    link: () => findPayLink({ orderId, amount, orderType, opType, goodsName, orgId }, { session: 'whole' }),
    draw: (content) => drawClassicCode({ content, width: size, height: size }),
    wait: 1000,
    isFinal: ({ code, status }) => code === 0 && status !== 0,
    ended({ status, msg }) {
      isPaid = status === paid
      if (!isPaid) return payment.code.fail(msg || '支付未完成，请重新获取收款码')
      showToast(msg || '订单已完成支付')
      // Time to read it. Under another page the user finishes himself.
      setTimeout(() => page === topPage.value && void finish(), 2000)
    },
  })
  void payment.code.reload()

  return { payment, finish, query }
}
