import {fireEvent, render as renderAlone, screen} from '@testing-library/react-native'
import {type ReactElement, useState} from 'react'
import {StyleSheet} from 'react-native'
import {ChannelSearchControl, type ChannelSearchControlProps} from './ChannelSearchControl'
import {ScreenContexts} from './ScreenContexts'
import {SearchLetterGrid} from './SearchLetterGrid'

const render = (part: ReactElement) => renderAlone(part, {wrapper: ScreenContexts})

function Search({query = '', ...control}: Partial<ChannelSearchControlProps> & {query?: string}) {
  const [text, setText] = useState(query)
  return (
    <ChannelSearchControl
      cinemaStyle
      {...control}
      channelSearchQuery={text}
      setChannelSearchQuery={setText}
    />
  )
}

function Grid() {
  const [query, setQuery] = useState('')
  return <SearchLetterGrid {...{query, setQuery}} placeholder="Buscar canal…" />
}

test('the button unfolds into the field, and closing empties the search', async () => {
  await render(<Search buttonLabel="  " isRadio />)
  await fireEvent.press(screen.getByRole('button', {name: 'Buscar emisora'}))
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar emisora…'), 'rock')
  await fireEvent.press(screen.getByRole('button', {name: 'Cerrar búsqueda'}))
  await fireEvent.press(screen.getByRole('button', {name: 'Buscar emisora'}))
  expect(screen.getByPlaceholderText('Buscar emisora…').props.value).toBe('')
})

test('a search screen of its own keeps the button', async () => {
  const onOpenSearchScreen = jest.fn()
  await render(<Search onOpenSearchScreen={onOpenSearchScreen} />)
  await fireEvent.press(screen.getByRole('button', {name: 'Buscar canal'}))
  expect(onOpenSearchScreen).toHaveBeenCalledTimes(1)
  expect(screen.getByRole('button', {name: 'Buscar canal'})).toBeTruthy()
})

test('a search under way starts unfolded', async () => {
  await render(<Search query="cnn" />)
  expect(screen.getByDisplayValue('cnn')).toBeTruthy()
})

test.each([
  ['on yellow, and on the dark field', {primaryColor: '#FFD600'}, '#0F172A', '#EAF2FF'],
  ['in a white company', {backgroundColor: '#FFFFFF', textColor: '#111111'}, '#FFFFFF', '#FFFFFF'],
])('the search can be read %s', async (_, look, signColor, typedColor) => {
  const draw = (query: string) =>
    renderAlone(
      <ScreenContexts look={look}>
        <Search query={query} />
      </ScreenContexts>,
    )
  await draw('')
  const [sign] = screen.getByRole('button').queryAll(({type}) => type === 'Text')
  expect(StyleSheet.flatten(sign.props.style).color).toBe(signColor)
  await draw('cnn')
  expect(StyleSheet.flatten(screen.getByDisplayValue('cnn').props.style).color).toBe(typedColor)
})

test('in a white company the remote’s place on the search button has a dark edge', async () => {
  await renderAlone(
    <ScreenContexts tvRemote look={{backgroundColor: '#FFFFFF'}}>
      <Search />
    </ScreenContexts>,
  )
  await fireEvent(screen.getByRole('button'), 'focus', {})
  expect(StyleSheet.flatten(screen.getByRole('button').props.style).boxShadow).toMatch(/rgba\(2, 6, 15, /)
})

test('the letter grid types with a remote', async () => {
  await render(<Grid />)
  expect(screen.getAllByRole('button')).toHaveLength(42)
  for (const name of ['Ñ', 'Espacio', '7', 'Borrar', '-']) {
    await fireEvent.press(screen.getByRole('button', {name}))
  }
  expect(screen.getByText('Ñ -')).toBeTruthy()
  await fireEvent.press(screen.getByRole('button', {name: 'Limpiar'}))
  expect(screen.getByText('Buscar canal…')).toBeTruthy()
})
