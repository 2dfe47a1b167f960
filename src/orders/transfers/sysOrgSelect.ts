import { showChoices, showToast } from '@/platform/prompts'
import type { CampusRecord } from '@/shell/session'

/** Lets the user choose a campus with one tap. Gives nothing when there is none, or he chose none. */
export async function sysOrgSelect(
  sysOrgs: CampusRecord[],
  current: number,
  errorHint = '暂无数据',
): Promise<CampusRecord | undefined> {
  if (!sysOrgs.length) return void showToast(errorHint, { position: 'bottom' })
  const held = sysOrgs.find(({ orgId }) => orgId === current)
  return showChoices(sysOrgs, '选择校区', held, ({ orgName }) => orgName)
}
