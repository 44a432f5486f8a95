/*
 * Checks that fetching ahead spares the Suspense fallback, by recording which notes get drawn.
 */
import {render, screen} from '@testing-library/react-native'
import {Suspense} from 'react'
import {Text} from 'react-native'
import {lazyScreen} from './lazyScreen'

const drawn: string[] = []
function Note({name}: {name: string}) {
  drawn.push(name)
  return null
}

test('a screen that was fetched ahead is drawn at once, and one whose fetch failed is fetched again', async () => {
  const load = jest.fn(async () => () => <Text>Radio</Text>)
  // Only the first fetch fails, so the second `fetchAhead` must try again for the screen to be
  // ready. Were it not, "blank" would be recorded too.
  load.mockRejectedValueOnce(new Error('The network is only waking up'))
  const Radio = lazyScreen(load)
  const page = (
    <Suspense fallback={<Note name="blank" />}>
      <Radio />
      <Note name="page" />
    </Suspense>
  )

  await Radio.fetchAhead()
  await Radio.fetchAhead()
  await render(page)
  expect(drawn).toEqual(['page'])
  screen.getByText('Radio')
})
