/** Posters and business cards that lead customers to whoever hands them out. */
import * as posters from '../../src/marketing/posters/operations'
import { Refused, reply, type School } from '../school'
import { draw } from './pictures'

const typesOf = (school: School) => [...new Set(school.posters.map(({ type }) => type))]

export default [
  reply(posters.findPosterTypes, ({ school }) => ({
    list: typesOf(school).map((name, place) => ({ id: place + 1, name })),
  })),
  reply(posters.findPosters, ({ school, fields, url }) => ({
    list: school.posters
      .filter(({ type }) => type === typesOf(school)[Number(fields.type) - 1])
      .map((one) => ({
        id: one.id,
        poster: new URL(`../../${draw(school, `poster-${one.id}`, one)}`, url).href,
        urlname: one.title,
      })),
  })),
  reply(posters.mergePoster, ({ school, user, fields, url }) => {
    const poster = school.posters.find(({ id }) => id === Number(fields.activeid))
    if (!poster) throw new Refused('海报不存在')
    const leadsTo = new URL(`/poster/${poster.id}?from=${user.userId}`, url).href
    return { img: draw(school, `poster-${poster.id}-${user.userId}`, { ...poster, from: user, leadsTo }) }
  }),
  reply(posters.mergeCard, ({ school, user, fields, url }) => {
    const ids = fields.orgIds.split(',').map(Number)
    const campuses = school.campuses.filter(({ orgId }) => ids.includes(orgId))
    const card = {
      title: user.trueName,
      line: campuses.map(({ orgName }) => orgName).join(' · ') || '星河艺术',
      hue: 210,
      from: user,
      leadsTo: new URL(`/card/${user.userId}`, url).href,
    }
    return { img: draw(school, `card-${user.userId}-${ids.join('-')}`, card) }
  }),
]
