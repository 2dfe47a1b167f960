/** The one thing that can be done about a lesson now, or why nothing can. */
export function actionOf(state: {
  signinDue: boolean
  signinTimeState: number
  isMine: boolean
  /** 1 now, 0 not yet, -1 no more. */
  available: number
  withoutStudents: boolean
  isHeld: boolean
  chosen: number
  teacher: string
}): { text: string; does?: 'signIn' | 'consume'; disabled?: boolean } {
  const { chosen, isHeld } = state
  if (state.signinDue) {
    if (state.signinTimeState >= 0) return { text: '签到', does: 'signIn' }
    return { text: { '-1': '未到签到时间', '-2': '超出签到时间' }[String(state.signinTimeState)] ?? '' }
  }
  if (!state.isMine) return { text: `由${state.teacher}销课` }
  if (state.available === 0) return { text: '未到上课时间，不能销课' }
  if (state.available !== 1) return { text: '已超时，不能销课' }
  if (state.withoutStudents)
    return { text: isHeld ? '已上课' : '确认上课', does: 'consume', disabled: isHeld }
  if (!chosen) return { text: isHeld ? '已销课' : '请选择学员', does: 'consume', disabled: true }
  return { text: `点名销课${chosen}人`, does: 'consume' }
}
