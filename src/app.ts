import { createApp, type App } from 'vue'
import { followBackKey, onLaunchArguments } from './platform/launch'
import { openPage, startPages, type Route } from './platform/pageStack'
import { restoreStorage } from './platform/storage'
import { tellUnhandled } from './shell/operation'
import { pageTable } from './shell/pageTable'
import Root from './App.vue'
import './theme.css'

/** Starts the app in an element of the document. */
export async function openApp(place: string | Element, table: readonly Route[] = pageTable): Promise<App> {
  await restoreStorage()
  const app = createApp(Root)
  app.config.errorHandler = (error) => {
    if (!tellUnhandled(error)) console.error(error)
  }
  const onRejection = (event: PromiseRejectionEvent) => {
    if (tellUnhandled(event.reason)) event.preventDefault()
  }
  window.addEventListener('unhandledrejection', onRejection)
  app.onUnmount(() => window.removeEventListener('unhandledrejection', onRejection))
  app.mount(place)
  await startPages(table)
  await followBackKey()
  await onLaunchArguments((text) => {
    if (text.startsWith('p=')) void openPage(`/pages/autoLogin/autoLogin?${text}`)
  })
  return app
}
