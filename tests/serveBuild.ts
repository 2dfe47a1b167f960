/** Builds the app and serves it to the browser walks. */
import { build, preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string
  }
}

export default async function serveBuild(project: TestProject) {
  // What is tested is what users get.
  const { NODE_ENV } = process.env
  process.env.NODE_ENV = 'production'
  await build({ logLevel: 'warn' })
  process.env.NODE_ENV = NODE_ENV
  const server = await preview({ preview: { host: '127.0.0.1', port: 0 }, logLevel: 'error' })
  project.provide('appUrl', server.resolvedUrls!.local[0]!)
  return () => server.close()
}
