import { expect, test } from 'vitest'
import { date } from '../demo/time'
import { openPhone } from './phone'

test('a teacher comments a lesson with a picture and a voice note, and the customer shows it', async () => {
  const yesterday = `tabnum=4&date1=${date(-1)}&date2=${date()}`
  const phone = await openPhone({
    as: 'teacher',
    at: `/pages/afterclassComment/afterclassComment?${yesterday}`,
  })
  const { page, school, tap, sees, top } = phone
  await sees('未点评学员')
  const [student] = await top.locator('.hub-name').allInnerTexts()
  await tap('立即点评')
  for (const title of ['整体评分', '课堂专注', '作品完成']) {
    await top.getByRole('group', { name: title }).getByRole('radio').nth(3).click()
  }
  await top.getByLabel('上课点评').fill('今天的构图很有想法')

  const chooser = page.waitForEvent('filechooser')
  await tap('添加图片')
  const picture = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('a') }
  await (await chooser).setFiles(picture)
  await top.getByLabel('查看图片1').waitFor()

  await top.getByText('点击录制语音').hover()
  await page.mouse.down()
  await sees('录音中')
  await page.waitForTimeout(2000)
  await page.mouse.up()
  await top.getByLabel('播放语音').waitFor()
  const voice = [...school.records.files].find(([path]) => path.endsWith('.mp3'))
  // Each frame of an mp3 begins with eleven set bits.
  expect([voice![1].bytes[0], voice![1].bytes[1]! & 0xe0]).toEqual([0xff, 0xe0])
  expect(voice![1].bytes.length).toBeGreaterThan(4000)

  await tap('提交')
  await sees('点评成功')
  await tap('确定')
  await tap('已点评学员')
  await tap(student!)
  await tap('学员点评')
  await sees('今天的构图很有想法')
  expect(phone.complaints).toEqual([])
})

test('homework goes from its teacher to a grade', async () => {
  const phone = await openPhone({ as: 'teacher', at: '/pages/arrangeWork/arrangeWork' })
  const { page, school, tap, sees, top } = phone
  // Before the usual time of publishing.
  await page.clock.install({ time: new Date().setHours(10, 0) })
  await page.reload()
  await tap('布置单次作业')
  await top.getByPlaceholder('请填写').first().fill('朗读课文')
  await top.getByLabel('内容', { exact: true }).fill('读三遍，录一段视频')
  await tap('布置对象')
  await page.locator('.prompt-cover').getByText('按班级').click()
  await page.getByLabel('选择创意美术1班').click()
  await tap('确定')
  await sees('查看已选：3')
  await tap('提交')
  await sees('提交成功')
  await tap('确定')
  await sees('作业标题：朗读课文')

  const homework = school.records.homework.at(-1)!
  const [studentId] = homework.studentIds
  const handedIn = { id: 17001, studentId: studentId!, content: '读完了', images: [], rating: 0, comment: '' }
  homework.handedIn.push(handedIn)
  await top.locator('.homework-row', { hasText: '朗读课文' }).getByText('已完成').click()
  await tap('已提交')
  await sees('读完了')
  await top.getByRole('group', { name: '作业评分' }).getByRole('radio').nth(4).click()
  await top.getByLabel('老师评价').fill('声音响亮')
  await tap('提交')
  await tap('确定')
  await sees('评价成功')
  expect(handedIn).toMatchObject({ rating: 5, comment: '声音响亮' })
  expect(phone.complaints).toEqual([])
})
