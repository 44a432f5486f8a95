import {useLook} from '../theme/lookContext'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {colorWithAlpha, resolvePrimaryColor} from '../theme/themeColors'
import {HeroArtFill} from '../ui/HeroArtFill'
import type {TitleCard} from './titleCards'
import type {TitleKind} from './titleMetadata'
import {useCardArt} from './useCardArt'

type TitleHeroArtProps = {kind: TitleKind; card: TitleCard | null; apiBase?: string}

/** A film's or a series' wide picture; its section's sign without one. */
export function TitleHeroArt({kind, card, apiBase}: TitleHeroArtProps) {
  return card ? <CardArt card={card} apiBase={apiBase} /> : <Placeholder kind={kind} />
}

function CardArt({card, apiBase}: {card: TitleCard; apiBase?: string}) {
  const {backdropUrl} = useCardArt(card, apiBase)
  return backdropUrl ? <HeroArtFill uri={backdropUrl} /> : <Placeholder kind={card.kind} />
}

function Placeholder({kind}: {kind: TitleKind}) {
  return (
    <HeroArtFill
      fallbackIcon={kind === 'series' ? 'tv-outline' : 'film-outline'}
      fallbackColor={colorWithAlpha(pickReadableAccentOn('#050505', resolvePrimaryColor(useLook())), 0.55)}
    />
  )
}
