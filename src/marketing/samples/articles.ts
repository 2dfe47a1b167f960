/** Sample articles. None of them comes from a server. */

export interface Article {
  titlename: string
  name: string
  time: string
  /** How often it was read, commented, kept and liked. */
  re: string
  pl: string
  sc: string
  dz: string
}

const known = [
  ['第一次家长会怎么开', '林老师'],
  ['让害羞的孩子开口的五个办法', '周老师'],
  ['体验课后的回访话术', '陈老师'],
  ['儿童素描入门：从圆开始', '吴老师'],
  ['篮球课的热身游戏', '黄老师'],
  ['如何记录孩子的成长', '何老师'],
  ['暑期班排课经验', '马老师'],
  ['编程课上常见的十个问题', '胡老师'],
  ['一节好课的开场三分钟', '徐老师'],
  ['作品展布置清单', '高老师'],
] as const

const sample = ([titlename, name]: (typeof known)[number], place: number): Article => ({
  titlename,
  name,
  time: `2020-03-${String(28 - place).padStart(2, '0')}`,
  re: String(741 - place * 53),
  pl: String(36 - place * 3),
  sc: String(60 - place * 4),
  dz: String(128 - place * 9),
})
const articles = known.map(sample)

/** Everybody's, those that the user kept, and his own. */
export const articleLists = [articles, articles.slice(5), articles.slice(0, 5)]
