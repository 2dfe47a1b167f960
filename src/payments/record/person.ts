/** "王子轩（男，8岁）"; what is not known is left out. */
export function personTitle({ name, sex, age }: { name: string; sex: number; age: string }): string {
  const years = parseFloat(age)
  const about = [['', '男', '女'][sex], years > 0 ? `${years}岁` : ''].filter(Boolean).join('，')
  return about ? `${name}（${about}）` : name
}
