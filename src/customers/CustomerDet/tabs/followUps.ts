/** The days as the server takes them: whole, or open where no day is chosen. */
export const daysToSend = ({ begin, end }: { begin: string; end: string }) => ({
  beginTime: begin && `${begin} 00:00:00`,
  endTime: end && `${end} 23:59:59`,
})
