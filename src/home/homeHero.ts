import type {TitleCard} from '../catalog/titleCards'
import type {CatalogChannel} from '../theme/catalogTypes'
import type {I18nContext} from '../ui/LanguageProvider'

export type LauncherChannel = {key: string; title: string; channel: CatalogChannel; logo: string}

/** What the launcher shows of the catalog; each list at most ten long. */
export type ModulePreviewRows = {
  topViewed: LauncherChannel[]
  topMovies: TitleCard[]
  topSeries: TitleCard[]
}

export type LauncherSection = 'live' | 'movie' | 'series'

export type HomeHeroItem =
  | {heroSection: 'live'; title: string; key: string; item: LauncherChannel}
  | {heroSection: 'movie' | 'series'; title: string; key: string; item: TitleCard}

const MOST_BEGUN = 8

/** What was begun, or else the best of each module in turns. No title stands twice. */
export function buildHomeHeroPool({
  begun = [],
  rows,
  allowed,
  maxItems = 10,
}: {
  begun?: readonly TitleCard[]
  rows: ModulePreviewRows
  allowed: ReadonlySet<string>
  maxItems?: number
}): HomeHeroItem[] {
  const goOn = begun.filter(({kind, title}) => allowed.has(kind) && title.trim()).slice(0, MOST_BEGUN)
  const lists: HomeHeroItem[][] = [
    rows.topViewed.map(item => ({heroSection: 'live', title: item.title, key: `live:${item.key}`, item})),
    rows.topMovies.map(toTitleSlide),
    rows.topSeries.map(toTitleSlide),
  ]
  return takeInTurns(
    goOn.length > 0
      ? [goOn.map(toTitleSlide)]
      : lists.filter(list => list.length > 0 && allowed.has(list[0].heroSection)),
    maxItems,
  )
}

const toTitleSlide = (item: TitleCard): HomeHeroItem => ({
  heroSection: item.kind,
  title: item.title,
  key: `${item.kind}:${item.key}`,
  item,
})

function takeInTurns(lists: HomeHeroItem[][], most: number): HomeHeroItem[] {
  const seen = new Set<string>()
  const taken: HomeHeroItem[] = []
  const queues = lists.map(list => list.values())
  while (taken.length < most) {
    const before = taken.length
    for (const queue of queues) {
      for (const item of queue) {
        const title = item.title.trim().toLowerCase()
        if (!title || seen.has(title)) continue
        seen.add(title)
        taken.push(item)
        break
      }
      if (taken.length === most) break
    }
    if (taken.length === before) break
  }
  return taken
}

/** A viewer who signed in is greeted by name. */
export const shouldShowTvUserGreeting = (authType?: string | null, tvJwt?: string | null): boolean =>
  authType === 'USER_LOGIN' && Boolean(tvJwt?.trim())

export function buildTvHomeUserGreeting(t: I18nContext['t'], user: string, appName: string): string {
  const names = {user: user.trim(), appName: appName.trim()}
  return names.user && names.appName ? t('tv.home.welcomeUser', names) : ''
}
