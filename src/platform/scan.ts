/** Reads the codes that the camera sees. */
import { BarcodeDetector, setZXingModuleOverrides } from 'barcode-detector/ponyfill'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'

// Its own way would be to ask a server far away.
setZXingModuleOverrides({ locateFile: () => reader })

/** Shows what the camera sees in `video` and gives the first code in it. Rejects when there is no camera to use. */
export async function scanCode(video: HTMLVideoElement, end: AbortSignal): Promise<string | undefined> {
  const camera = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
  try {
    video.srcObject = camera
    await video.play()
    const detector = new BarcodeDetector()
    while (!end.aborted) {
      const [code] = await detector.detect(video)
      if (code?.rawValue) return code.rawValue
      await new Promise((resolve) => setTimeout(resolve, 150))
    }
    return undefined
  } finally {
    camera.getTracks().forEach((track) => track.stop())
  }
}
