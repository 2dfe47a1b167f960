import * as operations from '../../src/customers/growth/operations'
import { formsFor } from '../forms'
import { read, Refused, reply } from '../school'
import { now } from '../time'
import type { GrowthMedia } from './records'

export default [
  reply(operations.findInsertableForms, ({ school }) => ({ Rows: formsFor(school, 'growth') })),
  reply(operations.findEntry, ({ school, fields }) => {
    const entry = school.growthEntries.find(({ id }) => id === Number(fields.id))
    if (!entry) return { Rows: [] }
    const texts = {
      file_title: entry.fileTitle,
      filetype_id: entry.fileType,
      filetype_name: school.growthTypes.find(({ id }) => id === entry.fileType)?.type_name,
      file_content: entry.fileContent,
      form_id: entry.form_id,
      form_json: entry.form_json,
    }
    const media = entry.media.map(({ imageType, image, imageContent }) => ({
      mediaUrl: image,
      mediaType: imageType,
      mediaContent: imageContent,
      ...texts,
    }))
    return { Rows: media.length ? media : [texts] }
  }),
  reply(operations.findShareLink, ({ fields, url }) => ({
    wxurl: fields.growUpId === '0' ? '' : new URL(`/growth/${fields.growUpId}`, url).href,
  })),
  reply(operations.saveEntry, ({ school, fields, user }) => {
    const { growid, studentId, files, formList, ...texts } = read(fields.dataObj)
    const known = school.growthEntries.find(({ id }) => id === Number(growid))
    if (Number(growid) && !known) throw new Refused('成长档案不存在')
    if (!school.growthTypes.some(({ id }) => id === texts.fileType)) throw new Refused('档案类型不存在')
    const { fileTitle, fileType, fileContent, form_id } = texts
    const written = {
      fileTitle,
      fileType,
      fileContent,
      form_id,
      form_json: formList,
      media: files as GrowthMedia[],
    }
    if (known) Object.assign(known, written)
    else {
      school.growthEntries.push({
        ...written,
        id: 5900 + school.growthEntries.length,
        studentId: Number(studentId),
        creator_name: user.trueName,
        createTime: now(),
      })
    }
    return {}
  }),
]
