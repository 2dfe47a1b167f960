/** The life of a request that others decide on. */
import { nextId, Refused, type School } from '../school'
import type { Staff } from '../shell/records'
import { now } from '../time'
import type { Approval, Message } from './records'

function say(school: School, approval: Approval, message: Omit<Message, 'id' | 'time'>) {
  const id = nextId(
    school.approvals.flatMap(({ messages }) => messages),
    61000,
  )
  approval.messages.push({ id, time: now(), ...message })
}

/** Lets the next group decide once the one before is through. */
function moveOn(approval: Approval): void {
  const open = approval.approvers.filter(({ status }) => status < 2)
  const group = Math.min(...open.map((one) => one.group))
  for (const one of open) if (one.group === group) one.status = 1
  if (!open.length) approval.status = 2
}

export interface Flow {
  approverIds: number[]
  /** The group of each approver; without them one decides after the other. */
  groups?: number[]
  ccIds?: number[]
}

export function startApproval(
  school: School,
  { userId }: Pick<Staff, 'userId'>,
  { approverIds, groups = [], ccIds = [] }: Flow,
): Approval {
  const approval: Approval = {
    id: nextId(school.approvals, 60000),
    signJointly: groups.length > 0,
    status: 1,
    approvers: approverIds.map((id, place) => ({ userId: id, group: groups[place] ?? place, status: 0 })),
    ccIds,
    messages: [],
  }
  school.approvals.push(approval)
  say(school, approval, { userId, title: '{my}发起申请', msg: '', type: 2, imgs: [] })
  moveOn(approval)
  return approval
}

export function approvalOf({ approvals }: School, id: number | string): Approval {
  const approval = approvals.find((one) => one.id === Number(id))
  if (!approval) throw new Refused('审批不存在')
  return approval
}

/** 2 agrees, 3 refuses, 4 hands on to somebody else, 5 asks somebody else as well. */
export type Decision = 2 | 3 | 4 | 5

export function decide(
  school: School,
  approval: Approval,
  { userId }: Pick<Staff, 'userId'>,
  { decision, msg, imgs, toId }: { decision: Decision; msg: string; imgs: string[]; toId?: number },
): void {
  const mine = approval.approvers.find((one) => one.userId === userId && one.status === 1)
  if (approval.status !== 1 || !mine) throw new Refused('当前审批不需要您处理')
  if (decision > 3 && !toId) throw new Refused('请选择人员')
  const titles = { 2: '{my}已同意', 3: '{my}已拒绝', 4: '{my}转交审批', 5: '{my}添加审批人' }
  say(school, approval, { userId, title: titles[decision], msg, type: decision === 3 ? 3 : 2, imgs, toId })
  // Whoever joins decides before the steps that follow.
  if (decision > 3) {
    const { approvers } = approval
    const isAsked = approvers.some(
      (one) => one.userId === toId && one.group === mine.group && one.status === 1,
    )
    if (!isAsked)
      approvers.splice(approvers.indexOf(mine) + 1, 0, { userId: toId!, group: mine.group, status: 1 })
  }
  if (decision === 5) return
  mine.status = decision
  if (decision === 3) approval.status = 3
  else moveOn(approval)
}

export function comment(
  school: School,
  approval: Approval,
  { userId }: Pick<Staff, 'userId'>,
  msg: string,
  imgs: string[],
): void {
  if (!msg.trim() && !imgs.length) throw new Refused('请输入评论内容')
  say(school, approval, { userId, title: '{my}添加了评论', msg, type: 1, imgs })
}

/** Ends a request that its applicant has taken back. */
export function closeApproval(
  school: School,
  approval: Approval,
  { userId }: Pick<Staff, 'userId'>,
  msg: string,
  imgs: string[],
): void {
  approval.status = 3
  say(school, approval, { userId, title: '{my}撤回申请', msg, type: 3, imgs })
}
