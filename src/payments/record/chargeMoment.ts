import dayjs from 'dayjs'

/** What stands in for a day and a time that nobody has picked: on the screen, and in what the cashier sends. */
export const noDate = '请选择收款日期'
export const noTime = '请选择收款时间'

/** "2024-03-05 10:00:00" */
export const splitMoment = (moment: string) => ({ day: moment.slice(0, 10), time: moment.slice(11, 16) })

export const momentNow = () => dayjs().format('YYYY-MM-DD HH:mm:ss')
