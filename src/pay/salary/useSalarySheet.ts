/** The salaries of a month, to be changed and saved. `SalaryTable.vue` draws them. */
import { computed, reactive, ref } from 'vue'
import { attempts, inModal } from '@/controls/forms/attempt'
import { useLoad } from '@/controls/page/useLoad'
import { showToast } from '@/platform/prompts'
import { changedData, onChangedData } from '@/shell/changedData'
import { findSalaryData, saveTemporarysalary } from './operations'
import { readSheet, toSend, yearAndMonth } from './sheet'

declare module '@/shell/changedData' {
  interface Changes {
    /** By its month: "2024-03". */
    salary?: string | number | true
  }
}

interface Settings {
  month: string
  /** The draft of the month, with the columns of all items. */
  draft?: boolean
  /** How many rows a low, a usual and a high screen show. */
  rowsPerPage: readonly [low: number, usual: number, high: number]
}

export function useSalarySheet({ month: first, draft = false, rowsPerPage }: Settings) {
  const month = ref(first)
  const pageNo = ref(1)
  const [low, usual, high] = rowsPerPage
  const perPage = screen.height < 736 ? low : screen.height < 812 ? usual : high

  const sheet = useLoad(async () => {
    const wanted = month.value
    const [yearSearch, monthSearch] = yearAndMonth(wanted)
    const answer = await findSalaryData({
      page: 1,
      pagesize: 0,
      org_id: '',
      sys_user_name: '',
      yearSearch,
      monthSearch,
      ...(draft ? { is_temp: 1, isAllCols: 1 } : { is_temp: 0 }),
    })
    return reactive(readSheet(wanted, answer))
  })
  void sheet.reload()

  // A draft that is saved above this page is newer. What is saved here has been loaded again by then.
  let isOwn = false
  const shown = {
    get salary() {
      return month.value
    },
  }
  onChangedData(shown, () => isOwn || sheet.reload())

  const attempt = attempts()
  /** Saves what was loaded, all pages of it, and shows what the server makes of it. */
  async function save(send: typeof saveTemporarysalary, done: string) {
    const saved = sheet.data
    if (!saved) return showToast('内容尚未加载，请稍后再试')
    const isDone = await attempt(
      async () => {
        await send({ data: toSend(saved) })
        await sheet.reload()
      },
      { tell: inModal, mask: '保存中' },
    )
    isOwn = true
    changedData({ salary: saved.month })
    isOwn = false
    if (isDone) showToast(done, { duration: 3000 })
  }

  return {
    month,
    pageNo,
    sheet,
    pages: computed(() => Math.ceil((sheet.data?.rows.length ?? 0) / perPage)),
    shownRows: computed(() => sheet.data!.rows.slice((pageNo.value - 1) * perPage, pageNo.value * perPage)),
    /** Another month: the rows of the former one go at once. */
    changeMonth(wanted: string) {
      month.value = wanted
      pageNo.value = 1
      sheet.clear()
      return sheet.reload()
    },
    save,
    saveDraft: () => save(saveTemporarysalary, '保存成功,请到草稿箱中查看。'),
  }
}
export type SalaryPage = ReturnType<typeof useSalarySheet>
