/** The consent to data use that a phone's rules ask for once per device. */
import { showModal } from './prompts'
import { readStored, store } from './storage'

const key = 'PRIVACY_CONSENT'

let asking: Promise<boolean> | undefined

/** Asks when consent was not given before on this device, and tells whether it is given. */
export async function askPrivacyConsent(): Promise<boolean> {
  if (readStored(key) === '1') return true
  asking ??= ask().finally(() => (asking = undefined))
  return asking
}

async function ask(): Promise<boolean> {
  const given = await showModal({
    title: '个人信息保护提示',
    content:
      '登录与使用本应用时，我们会处理您的账号、设备信息以及您主动提交的内容。请阅读登录页上的《隐私政策》和《平台用户使用协议》，同意后继续使用。',
    showCancel: true,
    confirmText: '同意',
    cancelText: '不同意',
  })
  if (given) store(key, '1')
  return given
}
