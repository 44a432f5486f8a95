/*
 * Turns a company's plays into rows of statistics. Each row builder groups the plays by a key,
 * counts or sums within a group, and takes the shared fields from the group's first play. That
 * works because a group is created together with its first play and so is never empty.
 */
import type {Company, Play} from './company.types'

const dayMs = 86_400_000

/**
 * Groups come out in the order in which their keys first appear, and a later sort by size keeps
 * that order among equals.
 */
function groupBy(plays: Play[], keyOf: (play: Play) => string): Play[][] {
  const groups = new Map<string, Play[]>()
  for (const play of plays) {
    const key = keyOf(play)
    const group = groups.get(key)
    if (group) group.push(play)
    else groups.set(key, [play])
  }
  return Array.from(groups.values())
}

/**
 * Null is no value here: two plays on device "a" and one without a device count as 1.
 */
export const countDistinct = <T>(values: T[]) => new Set(values.filter(value => value !== null)).size

export const playsSince = (company: Company, days: number) =>
  company.plays.filter(({atMs}) => atMs > Date.now() - days * dayMs)

const latest = (plays: Play[]) => new Date(Math.max(...plays.map(({atMs}) => atMs))).toISOString()

/** Most watched first. */
export function channelRows(company: Company, plays: Play[]) {
  // Row ids follow the rank: company 2 gets 2001 for its most watched channel and 2002 for the
  // next, so an id can move to another channel as plays come in.
  return groupBy(
    plays.filter(({tunedIn}) => tunedIn),
    ({title}) => title,
  )
    .sort((a, b) => b.length - a.length)
    .map((group, index) => ({
      id: company.id * 1000 + index + 1,
      companyKey: company.companyToken,
      nombreCanal: group[0].title,
      totalReproducciones: group.length,
      ultimaReproduccion: latest(group),
      updatedAt: latest(group),
    }))
}

export function contentRows(plays: Play[], kind?: string) {
  return groupBy(
    plays.filter(({contentKind}) => !kind || contentKind === kind),
    ({contentKind, title}) => `${contentKind} ${title}`,
  )
    .sort((a, b) => b.length - a.length)
    .map(group => ({
      contentKind: group[0].contentKind,
      title: group[0].title,
      playDevices: countDistinct(group.map(({deviceId}) => deviceId)),
      playUsers: countDistinct(group.map(({usuarioCi}) => usuarioCi)),
      lastWatchedAt: latest(group),
      progressSeconds: group.reduce((sum, {seconds}) => sum + seconds, 0),
    }))
}

export function kindRows(plays: Play[]) {
  return groupBy(plays, ({contentKind}) => contentKind).map(group => ({
    contentKind: group[0].contentKind,
    rowCount: countDistinct(group.map(({title}) => title)),
    distinctDevices: countDistinct(group.map(({deviceId}) => deviceId)),
  }))
}
