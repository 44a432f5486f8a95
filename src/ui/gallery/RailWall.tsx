import {useState} from 'react'
import {FlatList} from 'react-native'
import {HomePrimeCarouselRow, type PrimeRailItem} from '../HomePrimeCarouselRow'
import {genres, listTitles} from './galleryArt'

type WallRail = {key: string; title: string; items: PrimeRailItem[]}

const rails: WallRail[] = Array.from({length: 200}, (_, number) => ({
  key: `rail-${number}`,
  title: `${genres[number % genres.length]} ${number + 1}`,
  items: listTitles(50, number * 7),
}))

/** 200 rails with 10,000 cards: what the largest catalog may ask of them. */
export function RailWall() {
  return (
    <FlatList
      testID="rail-wall"
      data={rails}
      renderItem={({item}) => <WallRow rail={item} />}
      initialNumToRender={4}
      maxToRenderPerBatch={1}
      updateCellsBatchingPeriod={30}
      windowSize={3}
      style={{flex: 1}}
    />
  )
}

function WallRow({rail}: {rail: WallRail}) {
  const [hoverKey, setHoverKey] = useState('')
  return (
    <HomePrimeCarouselRow
      rowKey={rail.key}
      title={rail.title}
      items={rail.items}
      moduleHoverKey={hoverKey}
      setModuleHoverKey={setHoverKey}
    />
  )
}
