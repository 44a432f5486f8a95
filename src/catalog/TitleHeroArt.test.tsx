/*
 * Draws the hero art without a card under a black primary colour and checks that its sign comes
 * out in a half-transparent grey, not in black.
 */
import {render, screen} from '@testing-library/react-native'
import {StyleSheet} from 'react-native'
import {ScreenContexts} from '../ui/ScreenContexts'
import {TitleHeroArt} from './TitleHeroArt'

test('in a black company the sign in place of a picture can be seen', async () => {
  await render(
    <ScreenContexts look={{primaryColor: '#000000'}}>
      <TitleHeroArt kind="movie" card={null} />
    </ScreenContexts>,
  )
  const [sign] = screen.container.queryAll(({type}) => type === 'Text')
  expect(StyleSheet.flatten(sign.props.style).color).toBe('rgba(102,102,102,0.55)')
})
