/** The colours of columns and parts that have no meaning of their own. */
export const palette = [
  '#0a89ff',
  '#f04864',
  '#ffa11e',
  '#41b6ff',
  '#ff470f',
  '#ecbd13',
  '#77d7ff',
  '#f771a7',
  '#53b54e',
  '#ff6f71',
  '#ff954f',
  '#45a776',
]
