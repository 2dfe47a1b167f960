/** What other areas use of the approvals besides their components. */
export { attachmentStorage, decisionPictures } from './flow/attachments'
export type { ApprovalFields, ApproveTemplateStep, ProposedApprover } from './flow/approvers'
export { noRemark, picturesOf, type Remark } from './flow/remark'
export { attachment, findServiceApproval, sendFlowMessage, type ApproveStep } from './flow/operations'
export { pickApprover, pickColleague } from './flow/pickStaff'
