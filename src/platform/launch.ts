/** How the app is opened from outside, and how the phone's back key reaches it. */
import { Capacitor } from '@capacitor/core'
import { goBackByKey } from './pageStack'

/**
 * Hands over the launch arguments: what follows "?" in the link that opened the app. Each is handed over once, at
 * start or when the app comes to the foreground with a new link.
 */
export async function onLaunchArguments(handle: (text: string) => void): Promise<void> {
  if (!Capacitor.isNativePlatform()) {
    const text = location.search.slice(1)
    if (!text) return
    history.replaceState(history.state, '', location.pathname + location.hash)
    handle(text)
    return
  }
  const { App } = await import('@capacitor/app')
  const pass = (url?: string) => url?.includes('?') && handle(url.slice(url.indexOf('?') + 1))
  const launchedBy = (await App.getLaunchUrl())?.url
  const launchedAt = Date.now()
  pass(launchedBy)
  await App.addListener('appUrlOpen', ({ url }) => {
    // Some systems report the link that started the app a second time.
    if (url !== launchedBy || Date.now() - launchedAt > 3000) pass(url)
  })
}

export async function followBackKey(): Promise<void> {
  if (Capacitor.getPlatform() !== 'android') return
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', () => {
    if (!goBackByKey()) void App.exitApp()
  })
}
