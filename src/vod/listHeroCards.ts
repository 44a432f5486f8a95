import type {TitleCard} from '../catalog/titleCards'

const MOST_CARDS = 12
const MOST_BEGUN = 8

/** What the viewer began comes first; a title stands there once. */
export function listHeroCards(begun: TitleCard[], mostViewed: TitleCard[]): TitleCard[] {
  const byKey = new Map<string, TitleCard>()
  for (const card of [...begun.slice(0, MOST_BEGUN), ...mostViewed]) {
    if (!byKey.has(card.key)) byKey.set(card.key, card)
  }
  return [...byKey.values()].slice(0, MOST_CARDS)
}
