/** What other areas use of the approvals besides their components. */
export { attachmentStorage } from './flow/attachments'
export {
  approverEntry,
  type ApprovalFields,
  type ApproverEntry,
  type ApproveTemplateStep,
} from './flow/approvers'
export { noRemark, picturesOf, type Remark } from './flow/remark'
export {
  attachment,
  decidedStep,
  findServiceApproval,
  sendFlowMessage,
  type ApproveStep,
  type DecidedStep,
  type RoleStep,
} from './flow/operations'
export { pickApprover, pickColleague } from './flow/pickStaff'
/** What internal applications choose from. */
export * from './verify/operations'
