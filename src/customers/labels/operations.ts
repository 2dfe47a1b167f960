import { operation } from '@/shell/operation'
import type { LabelGroup } from '../record/customer'

export const findLabels = operation<{ customerId: string; targetType: string }>()({
  path: 'uniapp/intentionStudent/tags',
  session: 'whole',
  answer: {
    /** The groups of the catalogue. `selectType` 2: several labels of the group may be chosen. */
    tags: [{ tagName: '', tagColor: '', selectType: 1, details: [{ tagName: '' }] }],
    customerTags: [{ title: '', tagName: '' }],
  },
})

export type CatalogueGroup = Awaited<ReturnType<typeof findLabels>>['tags'][number]

/** The chosen groups take the place of all labels before. */
export const saveLabels = operation<{ id: string; json: LabelGroup[] }>()({
  path: 'uniapp/intentionStudent/saveTags',
  session: 'whole',
  answer: { customerTags: [{ title: '', tagName: '', color: '' }] },
})
