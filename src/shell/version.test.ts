import { expect, test } from 'vitest'
import gradle from '~/android/app/build.gradle?raw'
import xcode from '~/ios/App/App.xcodeproj/project.pbxproj?raw'
import { $getVersion } from './version'

/** A package that names a former version asks for its own update for ever. */
test('the packages for phones have the version that the app compares with the newest one', () => {
  const told = (setting: string) =>
    [...`${gradle}${xcode}`.matchAll(RegExp(`(?:${setting}) (?:= )?"?([\\d.]+)`, 'g'))].map(
      ([, value]) => value,
    )
  const version = $getVersion()
  // Two digits a part: a phone installs only what has a higher number.
  const build = String(Number(version.replace(/\d+/g, (part) => part.padStart(2, '0')).replaceAll('.', '')))
  expect(told('versionName|MARKETING_VERSION')).toEqual([version, version, version])
  expect(told('versionCode|CURRENT_PROJECT_VERSION')).toEqual([build, build, build])
})
