/*
 * Draws rails and cards inside the screen's contexts and checks what a viewer gets: which cards
 * exist, how the rail scrolls, what the header offers and which colors it takes. Most tests find
 * cards by their button role and name, so a card that stops being a button breaks the counts. The
 * browser test replaces a device flag, the clock and scrollTo, and puts them back at its end.
 */
import {fireEvent, render as renderAlone, screen} from '@testing-library/react-native'
import type {ReactElement} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import * as device from '../platform/device'
import {CardRail, type CardRailProps} from './CardRail'
import {PrimeCarouselCardInner} from './PrimeCarouselCardInner'
import {PrimeCarouselRow} from './PrimeCarouselRow'
import {ScreenContexts} from './ScreenContexts'

const render = (part: ReactElement) => renderAlone(part, {wrapper: ScreenContexts})
const listTitles = (count: number) => Array.from({length: count}, (_, index) => `Película ${index}`)

/**
 * Searches by host type, for parts that have neither text nor a role, such as the scroll view and
 * the bar's fill.
 */
const findAll = (type: string) => screen.container.queryAll(element => element.type === type)

/**
 * The place without its index goes on to the card, since the card gets its title from the item
 * itself.
 */
const open = (rail: Pick<CardRailProps<string>, 'items' | 'countLabel' | 'onMorePress'>) =>
  render(
    <CardRail
      {...rail}
      rowKey="drama"
      title="Drama"
      moduleType="movie"
      readKey={title => title}
      renderCard={(title, {index: _, ...place}) => <PrimeCarouselCardInner {...place} title={title} />}
    />,
  )

test('a long rail draws what is near, and the rest when it is scrolled to', async () => {
  await open({items: listTitles(500)})
  expect(screen.getByRole('button', {name: 'Película 0'})).toBeTruthy()
  expect(screen.getAllByRole('button').length).toBeLessThan(20)

  // One cell is a tile of 126 and a gap of 6, so card 400 starts at 400 × 132 = 52,800. A mobile
  // shell 390 wide gives that tile: (370 − 11.1) / 2.85 rounds to 126. Another tile width or gap
  // has to be changed here as well.
  const contentOffset = {x: 400 * (126 + 6), y: 0}
  await fireEvent.scroll(findAll('RCTScrollView')[0], {nativeEvent: {contentOffset}})
  expect(screen.getByRole('button', {name: 'Película 400'})).toBeTruthy()
  expect(screen.getAllByRole('button').length).toBeLessThan(30)
})

test('in a browser a rail follows a held arrow without gliding', async () => {
  jest.replaceProperty(device, 'isBrowser', true)
  const scrollTo = jest.spyOn(ScrollView.prototype as ScrollView, 'scrollTo')
  const now = jest.spyOn(Date, 'now').mockReturnValue(10_000)
  await renderAlone(
    <ScreenContexts tvRemote>
      <PrimeCarouselRow title="Drama">
        {listTitles(3).map(title => (
          <PrimeCarouselCardInner key={title} title={title} />
        ))}
      </PrimeCarouselRow>
    </ScreenContexts>,
  )
  // The second focus comes 100 ms after the first and has to jump, as a glide would lag behind a
  // held arrow. The third comes 800 ms later and glides again.
  for (const [index, at] of [10_000, 10_100, 10_900].entries()) {
    now.mockReturnValue(at)
    await fireEvent(screen.getByRole('button', {name: `Película ${index}`}), 'focus')
  }
  expect(scrollTo.mock.calls.map(([place]) => (place as {animated: boolean}).animated)).toEqual([
    true,
    false,
    true,
  ])
  jest.restoreAllMocks()
})

test('a header counts, and offers only what has an action', async () => {
  const rail = {items: listTitles(2), countLabel: '2 títulos'}
  await open(rail)
  expect(screen.getByText('2 títulos')).toBeTruthy()
  // Both buttons are cards: without onMorePress the count is plain text and there is no link to
  // more.
  expect(screen.getAllByRole('button')).toHaveLength(2)

  const onMorePress = jest.fn()
  await open({...rail, onMorePress})
  await fireEvent.press(screen.getByRole('button', {name: 'Ver todos · 2 títulos'}))
  await fireEvent.press(screen.getByRole('button', {name: 'Ver más'}))
  // The count and the link are two buttons with one action, so pressing each once makes two calls.
  expect(onMorePress).toHaveBeenCalledTimes(2)
})

test('on a white page the header’s words and marks are dark', async () => {
  const look = {backgroundColor: '#FFFFFF', textColor: '#111111'}
  await renderAlone(
    <ScreenContexts look={look}>
      <PrimeCarouselRow title="Seguir" accent="#f8fafc" countLabel="9" onMorePress={() => {}} />
    </ScreenContexts>,
  )
  const readColor = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).color
  // The accent is nearly white and would vanish on this page, so the count has to come out as a
  // darker grey.
  expect(['Seguir', 'Ver más', '9'].map(readColor)).toEqual(['#111111', '#111111d1', '#888a8b'])
})

test('entries that are no cards leave no gap', async () => {
  await render(
    <PrimeCarouselRow title="Canales">
      {null}
      <PrimeCarouselCardInner aspect="live" title="Canal 13 HD" />
      {false}
      <PrimeCarouselCardInner aspect="live" title=" " />
    </PrimeCarouselRow>,
  )
  // null and false are dropped, but a card with a blank title is still a card: it shows TV and is
  // named by a dash.
  expect(screen.getAllByRole('button')).toHaveLength(2)
  expect(screen.getByText('CH')).toBeTruthy()
  expect(screen.getByRole('button', {name: '—'})).toHaveTextContent(/TV/)
})

// The share is rounded to whole percents, so 0.015 gives 2%. Close to either end, at 0.01 and
// 0.99, there is no bar.
test.each([
  [0.01, undefined],
  [0.015, '2%'],
  [0.5, '50%'],
  [0.99, undefined],
])('watched %d fills %p of the bar', async (progressRatio, width) => {
  await render(<PrimeCarouselCardInner title="A" progressRatio={progressRatio} />)
  const fill = findAll('View').find(
    view => StyleSheet.flatten(view.props.style)?.backgroundColor === '#E50914',
  )
  // With no fill on the screen the width reads as undefined, which is how the table says that no
  // bar is drawn.
  expect(StyleSheet.flatten(fill?.props.style)?.width).toBe(width)
})
