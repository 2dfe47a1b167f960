import { expect, test } from 'vitest'
import { pageTable } from '@/pages'
import { pageUrl } from '@/platform/pageStack'
import { managementGroups, salesFigures, teachingFigures } from './catalogue'
import { listBehind, type Tap } from './drillDown'

const custom = { tabnum: 4, date1: 'A', date2: 'B' }
const week = { ...custom, tabnum: 1 }
const open = (tap: Partial<Tap> & Pick<Tap, 'figure' | 'board'>) => {
  const list = listBehind({ period: custom, authors: [], user: { userId: 7, trueName: '王芳' }, ...tap })
  return list && decodeURI(pageUrl(list.path, list.query)).replace('/pages/', '')
}

test('period, scope and person follow the board and the role', () => {
  const marketer = { authors: ['市场专员'] }
  const adviser = { authors: ['学管师-我的学员'] }
  expect([
    open({ board: 'sales', figure: '生日学员', period: week }),
    open({ board: 'teaching', figure: '待点评学员', period: week }),
    open({ board: 'sales', figure: '实际出勤人次', period: week, ...marketer }),
    open({ board: 'teaching', figure: '实际出勤人次', period: week, ...adviser }),
    open({ board: 'management', figure: '销售业绩' }),
    open({ board: 'management', figure: '销售业绩', period: week }),
  ]).toEqual([
    'myStudentList/myStudentList?pagedata=生日学员&tabnum=1&type=follow',
    'afterclassComment/afterclassComment?type=teacher&tabnum=1&date1=A&date2=B',
    'chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=1&noDate=0&noDay=0&type=market',
    'chuqinStudentList/chuqinStudentList?pagedata=实际出勤人次&tabnum=1&noDate=0&noDay=0&renewId=7&renewName=王芳&type=teacher',
    'cwmenuXsyj/cwmenuXsyj?tabnum=4&noDate=0&noDay=0&date1=A&date2=B',
    'cwmenuXsyj/cwmenuXsyj?tabnum=1&noDate=0&noDay=0',
  ])
})

test('every figure of the boards leads to a page of the app, or openly to none', () => {
  const boards: [Tap['board'], string[]][] = [
    ['sales', salesFigures],
    ['teaching', teachingFigures],
    ['management', managementGroups.flatMap(({ figures }) => figures)],
  ]
  const paths = pageTable.map(({ path }) => path)
  const dead = boards.flatMap(([board, figures]) =>
    figures.filter((figure) => !paths.includes(`/pages/${open({ board, figure })?.split('?')[0]}`)),
  )
  expect(dead).toEqual(
    '退费金额 剩余课时 活动总订单 商城成交额 秒杀成交额 拼团成交额 投票成交额 砍价成交额 总收入'.split(' '),
  )
})
