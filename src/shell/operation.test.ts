import { expect, onTestFinished, test, vi } from 'vitest'
import { operation } from './operation'

const findQrCode = operation<{ content: string }>()({ path: 'qr', picture: true, answer: { picture: '' } })

/** The server's next answer. */
function answerWith(type: string, body: string) {
  const answer = { headers: new Headers({ 'content-type': type }), text: async () => body }
  vi.stubGlobal('fetch', async () => ({ ...answer, blob: async () => new Blob([body], { type }) }))
  onTestFinished(() => void vi.unstubAllGlobals())
}

test('a picture that comes as the answer itself is given as an address', async () => {
  answerWith('image/jpeg', 'abc')
  expect(await findQrCode({ content: 'x' })).toMatchObject({ picture: 'data:image/jpeg;base64,YWJj' })
})

test('a refusal in place of a picture is told as one', async () => {
  answerWith('application/json', '{"code":1,"msg":"订单已支付"}')
  await expect(findQrCode({ content: 'x' })).rejects.toThrow('订单已支付')
})

test('objects and lists travel as JSON, in a form and in a JSON post', async () => {
  const bodies: unknown[] = []
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    bodies.push(body)
    return new Response('{"code":0}')
  })
  onTestFinished(() => void vi.unstubAllGlobals())
  const settings = { path: 'save', session: 'none', answer: {} } as const
  const fields = { tags: [{ name: '新签' }], count: 0, note: null, left: undefined }
  await operation<typeof fields>()(settings)(fields)
  await operation<typeof fields>()({ ...settings, json: true })(fields)
  const [form, json] = bodies as [string, string]
  expect(Object.fromEntries(new URLSearchParams(form))).toEqual({
    tags: '[{"name":"新签"}]',
    count: '0',
    note: '',
  })
  expect(JSON.parse(json)).toEqual({ tags: [{ name: '新签' }], count: 0, note: null })
})
