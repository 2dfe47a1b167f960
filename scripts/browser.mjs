/** Finds the Chromium that the browser tests run in, and installs one where there is none. */
import { execFileSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

const runnable = (file) => {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The setting CHROMIUM, a browser on the PATH, or the one that Playwright installed. */
export function findBrowser() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const candidates = [
    process.env.CHROMIUM,
    ...names.flatMap((name) => folders.map((folder) => join(folder, name))),
    chromium.executablePath(),
  ]
  return candidates.find((file) => file && runnable(file))
}

function install() {
  const run = (command, ...args) => execFileSync(command, args, { stdio: 'inherit' })
  if (process.getuid?.() === 0 && runnable('/usr/bin/apt-get')) {
    run('apt-get', 'update')
    run('apt-get', 'install', '--yes', '--no-install-recommends', 'chromium', 'fonts-noto-cjk')
  } else {
    run(process.execPath, join('node_modules', 'playwright-core', 'cli.js'), 'install', 'chromium')
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url) && !findBrowser()) {
  try {
    install()
  } catch {
    console.error(
      '\nThe walks need Chromium: install it, or name one in the setting CHROMIUM, and run them again.',
    )
    process.exit(1)
  }
}
