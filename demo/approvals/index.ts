import * as flow from '../../src/approvals/flow/operations'
import { staffOf } from '../controls'
import { keepFile, pageOf, read, Refused, reply, type Area, type School } from '../school'
import { approvalOf, comment } from './flow'
import type { Message } from './records'

const describe = ({ staff }: School, id: number) => {
  const { userId = id, trueName = '', avatarUrl = '' } = staff.find((one) => one.userId === id) ?? {}
  return { userId, trueName, avatarUrl }
}

const mentioned = ({ staff }: School, text: string) =>
  staff.filter(({ trueName }) => text.includes(`@${trueName}`))

const describeMessage = (school: School, { userId, toId, type, imgs, time, ...message }: Message) => ({
  ...message,
  ...describe(school, userId),
  msg_type: type,
  content: toId ? '交给{to}' : '',
  handle_trueName: toId ? describe(school, toId).trueName : '',
  imgs: JSON.stringify(imgs),
  create_time: time,
  notify_user: mentioned(school, message.msg)
    .map(({ trueName }) => trueName)
    .join(','),
})

export default {
  seeds: { approvals: () => [] },
  replies: [
    reply(flow.findColleaguePage, ({ school, fields }) => ({
      page: pageOf(staffOf(school, fields.orgIds, fields.searchData), fields.pageNo, fields.pageSize),
    })),
    reply(flow.openApproval, ({ school, fields }) => {
      const { approvers, ccIds, messages, signJointly, status } = approvalOf(school, fields.mainId)
      return {
        main: { approveStatus: status, signJointly: signJointly ? 1 : 0 },
        approveRows: approvers.map(({ userId, group, status: state }) => ({
          ...describe(school, userId),
          // After a refusal nobody is asked any more.
          approveStatus: status === 3 ? Math.max(2, state) : state,
          groupIndex: group,
        })),
        ccRows: ccIds.map((id) => describe(school, id)),
        fms: messages.map((message) => describeMessage(school, message)),
      }
    }),
    reply(flow.sendFlowMessage, ({ school, fields, user }) => {
      comment(school, approvalOf(school, fields.mainId), user, fields.msg, read(fields.imgs ?? '[]'))
      return {}
    }),
    reply(flow.recallFlowMessage, ({ school, fields, user }) => {
      const isMine = ({ id, userId, type }: Message) =>
        id === Number(fields.id) && userId === user.userId && type === 1
      const approval = school.approvals.find(({ messages }) => messages.some(isMine))
      if (!approval) throw new Refused('评论不存在')
      approval.messages = approval.messages.filter((message) => !isMine(message))
      return {}
    }),
    reply({ settings: flow.decisionPictureUpload }, ({ school, file }) => {
      const ossPath = keepFile(school, 'approve', file)
      return { bean: { uuid: `U${school.files.size}`, ossPath, fileName: file?.name } }
    }),
    reply(flow.deleteDecisionPicture, () => ({})),
  ],
} satisfies Area
