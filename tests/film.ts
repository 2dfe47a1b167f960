/** Makes a film in the browser, as its camera would: a moving square, two pictures a second. */
import type { BrowserContext } from 'playwright-core'
import { inject } from 'vitest'

type Media = typeof import('mediabunny')

export async function makeFilm(context: BrowserContext, seconds: number): Promise<Buffer> {
  const studio = await context.newPage()
  // Encoders work only on a page of a safe address.
  const address = new URL('/studio', inject('appUrl')).href
  await studio.route(address, (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await studio.goto(address)
  await studio.addScriptTag({ path: 'node_modules/mediabunny/dist/bundles/mediabunny.min.cjs' })
  const bytes = await studio.evaluate(async (length) => {
    const media = (window as unknown as { Mediabunny: Media }).Mediabunny
    const canvas = new OffscreenCanvas(320, 240)
    const pen = canvas.getContext('2d')!
    const output = new media.Output({ format: new media.Mp4OutputFormat(), target: new media.BufferTarget() })
    const pictures = new media.CanvasSource(canvas, { codec: 'vp9', quality: new media.Quality('low') })
    output.addVideoTrack(pictures)
    await output.start()
    for (let at = 0; at < length; at += 0.5) {
      pen.fillRect(at, at, 20, 20)
      await pictures.add(at, 0.5)
    }
    await output.finalize()
    return [...new Uint8Array(output.target.buffer!)]
  }, seconds)
  await studio.close()
  return Buffer.from(bytes)
}
