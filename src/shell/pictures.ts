import { compressPicture } from '@/platform/media'
import { Complaint, judge, type OperationSettings } from './operation'
import { $domain, $doUpload } from './server'
import { $fullImgUrl } from './session'

export const pictureUpload: OperationSettings<{ bean: { img: string } }> = {
  path: 'uniapp/upload/upload',
  answer: { bean: { img: '' } },
}

export interface PictureStore {
  /** Stores the file without a record, in this folder of the default server. */
  fold?: string
  onProgress?: (percent: number) => void
}

/** Stores a picture on the server, a large one made smaller, and gives its path there. */
export async function storePicture(file: File, { fold, onProgress }: PictureStore = {}): Promise<string> {
  const direct = fold && {
    domain: $domain(),
    url: `${pictureUpload.path}?noSave=1&fold=${encodeURIComponent(fold)}`,
  }
  const answer = await $doUpload({ file: await compressPicture(file), onProgress, ...direct })
  const { img } = judge(pictureUpload, answer).bean
  if (!img) throw new Complaint(String(answer.msg ?? '') || '图片上传失败')
  return img
}

/** The first frame of a stored video, which the file storage draws. */
export const posterOf = (path: string) => `${$fullImgUrl(path)}?x-oss-process=video/snapshot,t_0,f_jpg`
