import { expect, onTestFinished, test, vi } from 'vitest'
import { openDocument } from './files'
import { compressPicture } from './media'
import { readStored, removeStored, store } from './storage'

const native = vi.hoisted(() => ({ is: false }))
vi.mock('@capacitor/core', async (original) => {
  const module = await original<typeof import('@capacitor/core')>()
  return { ...module, Capacitor: { ...module.Capacitor, isNativePlatform: () => native.is } }
})

test('what the browser will not store lasts as long as the app is open', () => {
  const refuse = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  onTestFinished(() => refuse.mockRestore())
  store('jsnum', '2')
  expect(readStored('jsnum')).toBe('2')
  removeStored('jsnum')
  expect(readStored('jsnum')).toBeNull()
})

test('a phone opens only documents, by what they are and not by what they are called', async () => {
  native.is = true
  onTestFinished(() => void (native.is = false))
  await expect(openDocument('https://x/files/报销明细.xlsx.apk')).rejects.toThrow('不支持打开')
  await expect(openDocument('https://x/files/折扣50%.exe')).rejects.toThrow('不支持打开')
})

test('a picture that others could not show is refused with the reason', async () => {
  const picture = (name: string) => new File(['?'], name)
  await expect(compressPicture(picture('a.heic'))).rejects.toThrow('无法读取这张图片')
  expect((await compressPicture(picture('a.jpg'))).name).toBe('a.jpg')
})
