import type { School } from '../school'

export const staffName = ({ staff }: School, id?: number) =>
  staff.find(({ userId }) => userId === id)?.trueName ?? ''
