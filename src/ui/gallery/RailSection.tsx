/*
 * Shows the carousels with contrasting contents: titles with progress, a long list, a list of one,
 * and live channels. The title rails hand their items to GalleryRail, while the channel row builds
 * its own cards inside PrimeCarouselRow. All the data is made once at module load; only the sizes
 * follow the shell.
 */
import {Text, View} from 'react-native'
import {PrimeCarouselCardInner} from '../PrimeCarouselCardInner'
import {PrimeCarouselRow} from '../PrimeCarouselRow'
import {primeCarouselItemStride, primeCarouselTileWidth, resolvePrimeRailGap} from '../primeCarouselMetrics'
import {useShell} from '../shellContext'
import {GalleryRail} from './GalleryRail'
import {drawLogo, listTitles, nameTitle} from './galleryArt'
import {galleryStyles} from './galleryStyles'

/**
 * Every fourth channel has no logo, so that the card's fallback icon is seen: numbers 3, 7, 11 and
 * 15, which are "Canal 5 HD", "Canal 9 HD" and so on.
 */
const channels = Array.from({length: 18}, (_, number) => ({
  title: `Canal ${number + 2} HD`,
  logo: number % 4 === 3 ? '' : drawLogo(number),
}))
/**
 * The ratios run 0.2, 0.35, 0.5, 0.65, 0.8. A seventh item would pass 1.
 */
const continued = listTitles(5, 12).map((item, index) => ({...item, progressRatio: 0.2 + index * 0.15}))
const popular = listTitles(24)
const few = listTitles(1, 30)

export function RailSection() {
  const shell = useShell()
  // One width serves the cards and the row's stride; if the two differed, the row would step by
  // something other than a card.
  const width = primeCarouselTileWidth(shell, shell.width, 'live')

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Carruseles</Text>
      <GalleryRail rowKey="continue-watching" title="Continuar viendo" aspect="video" items={continued} />
      <GalleryRail
        rowKey="__top10__"
        title="Lo más visto de la semana"
        items={popular}
        onMorePress={() => {}}
        onTitlePress={() => {}}
      />
      <GalleryRail rowKey="documental" title="Documentales" items={few} />
      <PrimeCarouselRow
        rowKey="deportes"
        title="Deportes"
        rowSubtitle="Los canales que más se ven a esta hora."
        moduleType="live"
        countLabel={`${channels.length} canales`}
        itemStride={primeCarouselItemStride(shell, width)}
        itemGap={resolvePrimeRailGap(shell)}
      >
        {channels.map(({title, logo}, index) => (
          <PrimeCarouselCardInner
            key={title}
            aspect="live"
            iconFallback="tv-outline"
            badge={index % 3 === 0 ? 'EN VIVO' : ''}
            favorite={index === 1}
            selected={index === 2}
            imageUrl={logo}
            subtitle={nameTitle(index)}
            {...{title, width}}
          />
        ))}
      </PrimeCarouselRow>
    </View>
  )
}
