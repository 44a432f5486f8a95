/*
 * Fills a virtualized vertical list with rails, mounting few at a time so that the load stays
 * bearable.
 */
import {FlatList} from 'react-native'
import {GalleryRail} from './GalleryRail'
import {type GalleryTitle, genres, listTitles} from './galleryArt'

type WallRail = {key: string; title: string; items: GalleryTitle[]}

/**
 * Each rail starts 7 titles after the one before, so neighbours share 43 of their 50 titles. Item
 * keys are therefore unique within a rail only, while `rail-N` is unique in the list.
 */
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
      renderItem={({item: {key, title, items}}) => <GalleryRail rowKey={key} {...{title, items}} />}
      initialNumToRender={4}
      maxToRenderPerBatch={1}
      updateCellsBatchingPeriod={30}
      windowSize={3}
      style={{flex: 1}}
    />
  )
}
