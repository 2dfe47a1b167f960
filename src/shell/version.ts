import { version } from '../../package.json'

export const $getVersion = () => version

/** 1 when version `a` is newer than `b`, 0 when equal, -1 when older. */
export function $checkAppVersion(a: string, b: string): 1 | 0 | -1 {
  const sortable = (version: string) =>
    version
      .split('.')
      .map((part) => part.padStart(5, '0'))
      .join('')
  const [first, second] = [sortable(a), sortable(b)]
  return first === second ? 0 : first > second ? 1 : -1
}
