/** Multipart uploads of one file. */
import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { NoAnswer, parseAnswer, toDataAddress } from './requests'

export interface Upload {
  url: string
  file: File
  fields: Record<string, string>
  /** Called from 0 on where the progress is known; a phone's own request tells nothing of it. */
  onProgress?: (percent: number) => void
  timeout?: number
}

/** A phone's own request takes the whole file as text, which a long video does not fit into. */
export const largestForPhone = 30 * 1024 * 1024

export async function upload(task: Upload): Promise<Record<string, unknown>> {
  const viaPhone = Capacitor.isNativePlatform() && task.file.size <= largestForPhone
  return parseAnswer(await (viaPhone ? uploadByPhone(task) : uploadByBrowser(task)))
}

function uploadByBrowser({ url, file, fields, onProgress, timeout = 60_000 }: Upload): Promise<string> {
  const body = new FormData()
  for (const [name, value] of Object.entries(fields)) body.append(name, value)
  body.append('file', file, file.name)
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    request.open('POST', url)
    request.timeout = timeout
    if (onProgress) {
      onProgress(0)
      request.upload.onprogress = ({ loaded, total }) => onProgress(Math.floor((loaded / total) * 100))
    }
    request.onload = () =>
      request.status === 200 ? resolve(request.responseText) : reject(new NoAnswer(request.status))
    request.onerror = request.ontimeout = request.onabort = () => reject(new NoAnswer())
    request.send(body)
  })
}

async function uploadByPhone({ url, file, fields, timeout = 60_000 }: Upload): Promise<string> {
  const parts = Object.entries(fields).map(([key, value]) => ({ key, value, type: 'string' }))
  const [, bytes = ''] = (await toDataAddress(file)).split(',')
  // Android writes half of each other letter, and some halves end the line.
  const fileName = file.name.replace(/[^\w.-]/g, '_')
  try {
    const { data, status } = await CapacitorHttp.post({
      url,
      data: [...parts, { key: 'file', value: bytes, type: 'base64File', contentType: file.type, fileName }],
      dataType: 'formData',
      headers: { 'content-type': 'multipart/form-data' },
      connectTimeout: 60_000,
      readTimeout: timeout,
      responseType: 'text',
    })
    if (status !== 200) throw new Error(`Status ${status}`)
    return typeof data === 'string' ? data : JSON.stringify(data)
  } catch (error) {
    throw new NoAnswer(error)
  }
}
