import { expect, onTestFinished, test, vi } from 'vitest'
import { NoAnswer, postForJson } from './requests'

const phone = vi.hoisted(() => ({ is: false, status: 200 }))
vi.mock('@capacitor/core', async (original) => ({
  ...(await original<typeof import('@capacitor/core')>()),
  Capacitor: { isNativePlatform: () => phone.is },
  CapacitorHttp: { post: async () => ({ status: phone.status, data: { code: 0 } }) },
}))

test.each([false, true])(
  'a server that has broken down has saved nothing, whatever it says (phone: %s)',
  async (is) => {
    phone.is = is
    vi.stubGlobal('fetch', async () => new Response('{"code":0}', { status: phone.status }))
    onTestFinished(() => void vi.unstubAllGlobals())
    const save = () => postForJson({ url: 'http://school/save', body: '' })
    phone.status = 500
    await expect(save()).rejects.toThrow(NoAnswer)
    phone.status = 200
    expect(await save()).toEqual({ code: 0 })
  },
)
