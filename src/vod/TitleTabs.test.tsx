/*
 * Renders the tabs with two primary colours and reads the background found inside the open tab's
 * button.
 */
import {render, screen} from '@testing-library/react-native'
import {StyleSheet} from 'react-native'
import {ScreenContexts} from '../ui/ScreenContexts'
import {TitleTabs} from './TitleTabs'

// Black is expected to be lightened to a grey, while the bright yellow stays as it is.
test.each([
  ['#000000', '#666666'],
  ['#FFD600', '#FFD600'],
])('the line under the open tab can be seen on the dark page in %s', async (primaryColor, color) => {
  await render(
    <ScreenContexts look={{backgroundColor: '#FFFFFF', primaryColor}}>
      <TitleTabs tab="details" relatedLabel="Episodios" onSelect={() => {}} />
    </ScreenContexts>,
  )
  const colors = screen
    .getByRole('button', {name: 'Sinopsis'})
    .queryAll(({type}) => type === 'View')
    .map(({props}) => StyleSheet.flatten(props.style).backgroundColor)
  // Comparing the whole list also requires exactly one View in the button.
  expect(colors).toEqual([color])
})
