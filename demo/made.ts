/** For records that are made by rule, so that each start finds the same school. */
export const pick = <T>(list: readonly T[], place: number) => list[place % list.length]!

export const times = <T>(count: number, make: (place: number) => T) =>
  Array.from({ length: count }, (_, place) => make(place))

const surnames = [...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗']
const givenNames = [
  '子轩',
  '雨桐',
  '浩然',
  '欣怡',
  '宇航',
  '诗涵',
  '俊熙',
  '梓萱',
  '一诺',
  '思源',
  '可馨',
  '明哲',
  '若曦',
]

const girls = ['雨桐', '欣怡', '诗涵', '梓萱', '一诺', '可馨', '若曦']

/** 2 for whose name is a girl's, else 1. */
export const sexOf = (name: string): 1 | 2 => (girls.some((girl) => name.endsWith(girl)) ? 2 : 1)

export const surname = (place: number) => pick(surnames, place)
export const givenName = (place: number) => pick(givenNames, place)
