/** Asks the server whether the session still holds and whether there is a newer version of the app. */
import { ref, shallowRef } from 'vue'
import { openBrowser, systemName } from '@/platform/device'
import { downloadToPhone, FileRefused } from '@/platform/files'
import { installPackage } from '@/platform/packages'
import { staying } from '@/platform/page'
import { restartAt } from '@/platform/pageStack'
import { showModal, showToast, showWaiting } from '@/platform/prompts'
import { readStored, store } from '@/platform/storage'
import { ignoreFailure } from './operation'
import { findNewestVersion, findSessionState, type VersionAnswer } from './operations'
import { $getUser, endSession } from './session'
import { $checkAppVersion, $getVersion } from './version'

interface Update {
  text: string
  packageUrl: string
  pageUrl: string
}

/** Set while the server insists on an update; the workbench then lets nobody past. */
export const forcedUpdate = shallowRef<Update | null>(null)

const isNewer = (version: string) => version !== '' && $checkAppVersion(version, $getVersion()) === 1

const updateOf = (answer: VersionAnswer, text: string): Update => ({
  text: text.replaceAll('{oldVersion}', $getVersion()).replaceAll('{newVersion}', answer.version),
  packageUrl: answer.andoridDownLoadUrl,
  pageUrl: answer.jumpUpdateUrl,
})

/** A failed check changes nothing: the next one asks again. */
export async function checkSign(): Promise<void> {
  const session = $getUser()
  if (!session) return
  const answer = await findSessionState({ platform: systemName(), clientId: '' }).catch(ignoreFailure)
  if (!answer) return
  if (!answer.check) return leaveSession(session, answer.checkMsg)
  const newer = isNewer(answer.version)
  const forced = newer && answer.forceDownload === 1 && answer.forceDownloadMsg
  forcedUpdate.value = forced ? updateOf(answer, forced) : null
  if (forced) await insistOnUpdate()
  else if (newer && readStored('clicked_version') !== answer.version) await offerUpdate(answer)
}

let leaving: string | null = null

/**
 * Closes every page of a session that the server has refused. Several checks may report the same refusal, and some
 * only after the user has logged in again.
 */
export async function leaveSession(session: string, reason: string): Promise<void> {
  if (leaving === session || $getUser() !== session) return
  leaving = session
  if (reason) await showModal({ title: '提示', content: reason })
  leaving = null
  // At once: from here on no check can take the session for one that still holds.
  endSession()
  await restartAt('/pages/login/login?reLogin=1')
}

let insisting = false

/** Asks for the forced update, unless it is being asked for or already downloads. */
export async function insistOnUpdate(): Promise<void> {
  const update = forcedUpdate.value
  if (!update || insisting) return
  insisting = true
  try {
    await showModal({ content: update.text })
    await runUpdate(update)
  } finally {
    insisting = false
  }
}

/** Asks once per version, whatever the user then taps. */
async function offerUpdate(answer: VersionAnswer): Promise<void> {
  if (!answer.updateMsg) return
  const update = updateOf(answer, answer.updateMsg)
  store('clicked_version', answer.version)
  if (await showModal({ content: update.text, showCancel: true })) await runUpdate(update)
}

/** The check that the user asks for: it also says when there is nothing newer. */
export async function checkForUpdate(): Promise<void> {
  const isHere = staying()
  const answer = await findNewestVersion({ platform: systemName() }).catch(ignoreFailure)
  if (!answer || !isHere()) return
  if (isNewer(answer.version)) await offerUpdate(answer)
  else await showModal({ content: '已经是最新版本了。' })
}

async function runUpdate({ packageUrl, pageUrl }: Update): Promise<void> {
  if (packageUrl && systemName() === 'android') await downloadAppForAndroid(packageUrl)
  else openBrowser(pageUrl)
}

async function downloadAppForAndroid(url: string): Promise<void> {
  const told = ref('正在下载')
  const endWaiting = showWaiting(() => told.value)
  let path: string
  try {
    path = await downloadToPhone(url, {
      onStart: () => (told.value = '已连接到服务器'),
      onProgress: (percent) => (told.value = `  正在下载${percent}%  `),
    })
  } catch (error) {
    showToast(error instanceof FileRefused ? '更新失败' : '网络异常，请稍后再试', { duration: 1500 })
    return
  } finally {
    endWaiting()
  }
  await installPackage(path).catch(() => showToast('安装失败', { duration: 1500 }))
}
