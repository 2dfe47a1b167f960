/** The consent to data use that a phone's rules ask for once per device. */
import { showModal } from './prompts'
import { readStored, store } from './storage'

const key = 'PRIVACY_CONSENT'

let asking: Promise<boolean> | undefined

/**
 * Asks when consent was not given before on this device, and tells whether it is given. `policies` are the pages on which
 * the user can read first what he agrees to.
 */
export async function askPrivacyConsent(policies: Record<string, string>): Promise<boolean> {
  if (readStored(key) === '1') return true
  asking ??= ask(policies).finally(() => (asking = undefined))
  return asking
}

async function ask(policies: Record<string, string>): Promise<boolean> {
  const given = await showModal({
    title: '个人信息保护提示',
    content: `登录与使用本应用时，我们会处理您的账号、设备信息以及您主动提交的内容。请阅读${Object.keys(policies).join('和')}，同意后继续。`,
    links: policies,
    showCancel: true,
    confirmText: '同意',
    cancelText: '不同意',
  })
  if (given) store(key, '1')
  return given
}
