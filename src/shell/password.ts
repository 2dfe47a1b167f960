import { showModal } from '@/platform/prompts'

/** A blank around a password travels with it, and nobody sees it. Gives whether it belongs there. */
export const isMeant = async (...passwords: string[]): Promise<boolean> =>
  passwords.every((one) => one === one.trim()) ||
  showModal({ content: '密码前后有空格，空格也是密码的一部分吗？', showCancel: true })
