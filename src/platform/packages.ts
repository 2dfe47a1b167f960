/** Installing a new version of the app. Only Android lets an app do that. */
import { registerPlugin } from '@capacitor/core'

interface PackageInstaller {
  /** Rejects unless the file is a package of this app, signed with the certificate of the installed one. */
  install(options: { path: string }): Promise<void>
}

const installer = registerPlugin<PackageInstaller>('PackageInstaller')

export const installPackage = (path: string) => installer.install({ path })
