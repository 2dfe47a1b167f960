/** A request for goods with its lines, as the query names it. */
import { valuesOf } from '@/controls/forms/asSeen'
import { useLoad } from '@/controls/page/useLoad'
import { usePage } from '@/platform/page'
import { Complaint } from '@/shell/operation'
import { findRequest, type OneRequest, type RequestLineRow, type RequestRow } from './operations'

export function useRequest<L extends RequestLineRow>(
  findLines: (asked: OneRequest, request: RequestRow) => Promise<{ data: L[] }>,
) {
  const asked: OneRequest = { id: usePage().query.id ?? '', page: 1, pagesize: 0 }
  const request = useLoad(async () => {
    const [head] = (await findRequest(asked)).data
    if (!head) throw new Complaint('申请不存在或已撤销')
    return { head, lines: (await findLines(asked, head)).data }
  })
  void request.reload()
  const seen = () => [
    valuesOf(request.data?.head, 'verify_status', 'remark', 'verifyText'),
    request.data?.lines.map(({ id, amount, verify_status }) => [id, amount, verify_status]),
  ]
  return { asked, request, about: { record: request, seen } }
}
