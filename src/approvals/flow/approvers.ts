/** Who decides on a new request: somebody for each step of a template, or groups whose members sign jointly. */
import type { StaffMember } from '@/controls/operations'
import { Complaint } from '@/shell/operation'

export interface ApproveTemplateStep {
  sortIndex: number
  roleId: number
  roleName: string
  /** Read of the first step only. 1: one step after the other; else groups. */
  approveType: number
  /** 1: staff of every campus may be chosen. */
  allOrg: number
}

/** An approver that the server proposes, or of an earlier submission. */
export interface ProposedApprover extends StaffMember {
  sortIndex?: number
  /** The ids of the roles that he holds. */
  roles?: number[]
  groupIndex?: number
}

/** Of each step or group. A step has one approver, or none yet. */
export type Approvers = StaffMember[][]

export const goesInSteps = (steps: readonly ApproveTemplateStep[]) => steps[0]?.approveType === 1

export function startingApprovers(
  steps: readonly ApproveTemplateStep[],
  proposed: readonly ProposedApprover[],
): Approvers {
  if (goesInSteps(steps)) {
    return steps.map(({ sortIndex, roleId }) =>
      proposed.filter((one) => one.sortIndex === sortIndex && one.roles?.includes(roleId)).slice(-1),
    )
  }
  const groups = [...new Set(proposed.map(({ groupIndex = 0 }) => groupIndex))]
  return groups.length
    ? groups.map((group) => proposed.filter(({ groupIndex = 0 }) => groupIndex === group))
    : [[]]
}

/** What a request says of its approval. */
export interface ApprovalFields {
  approveRows: number[]
  ccRows: number[]
  /** The group of each approver, place by place. */
  approveGroups?: number[]
  approveFlows: 0 | 1
  signJointly?: 0 | 1
}

/** Complains of the first step without an approver. */
export function approvalFields(
  steps: readonly ApproveTemplateStep[],
  approvers: Approvers,
  ccs: readonly StaffMember[],
): ApprovalFields {
  if (!steps.length) return { approveRows: [], ccRows: [], approveFlows: 0 }
  const inSteps = goesInSteps(steps)
  const open = inSteps && steps.find((_, place) => !approvers[place]?.length)
  if (open) throw new Complaint(`审批人【${open.roleName}】不能为空`)
  const all = approvers.flatMap((group, groupIndex) => group.map(({ userId }) => ({ userId, groupIndex })))
  if (!all.length) throw new Complaint('审批人不能为空')
  return {
    approveRows: all.map(({ userId }) => userId),
    ccRows: ccs.map(({ userId }) => userId),
    approveGroups: inSteps ? [] : all.map(({ groupIndex }) => groupIndex),
    approveFlows: 1,
    signJointly: inSteps ? 0 : 1,
  }
}
