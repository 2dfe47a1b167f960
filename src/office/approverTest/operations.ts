import { decidedStep, type RoleStep } from '@/approvals/data'
import { operation } from '@/shell/operation'

interface Service {
  serviceId: number
  serviceType: string
}

/** Who decides on a service, and has decided. */
export const findApprovers = operation<Service>()({
  path: 'uniapp/common/approve/get',
  session: 'whole',
  answer: { list: [decidedStep] },
})

export const saveApprovers = operation<Service & { content: RoleStep[] }>()({
  path: 'uniapp/common/approve/save',
  session: 'whole',
  answer: {},
})
