import {act, render, screen} from '@testing-library/react-native'
import {AccessibilityInfo, View} from 'react-native'
import {HeroCarousel, type HeroSlide} from './HeroCarousel'
import {ScreenContexts} from './ScreenContexts'

const toSlide = (title: string): HeroSlide => ({key: title, title, tag: 'Cine', playLabel: 'Ver'})

test.each([
  [false, 'Faro'],
  [true, 'La marea'],
])('a title that is read aloud (%s) stays beside its button', async (isRead, shown) => {
  jest.useFakeTimers()
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(isRead)
  await render(
    <ScreenContexts>
      <HeroCarousel
        slides={['La marea', 'Faro'].map(toSlide)}
        placeholder={toSlide('')}
        renderArt={() => <View />}
        onPlay={() => {}}
        texts={{previous: 'Anterior', next: 'Siguiente', goTo: String}}
        appName="Brumal TV"
        advanceMs={8000}
      />
    </ScreenContexts>,
  )
  await act(() => jest.advanceTimersByTimeAsync(9000))
  expect(screen.getByText(shown)).toBeTruthy()
})
