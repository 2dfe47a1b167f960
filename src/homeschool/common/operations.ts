import type { OperationSettings } from '@/shell/operation'

export const voiceUpload: OperationSettings<{ fileUrl: string }> = {
  path: 'uniapp/upload/uploadRadio',
  answer: { fileUrl: '' },
}
