/*
 * Checks through a mocked fetch that the card keeps showing a pause once it was accepted, even if
 * the following read fails.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {ServerDataProvider} from '../../ui/console/serverData'
import {WatchdogCard} from './WatchdogCard'

test('a watchdog that was paused shows as paused, also where its log can’t be read again', async () => {
  // Used up in order: first log, reply to the pause, failed second read.
  const answers = [{ok: true, enabled: true, scope: 'lives', runs: []}, {ok: true}, {ok: false}]
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(answers.shift()))
  await render(
    <ServerDataProvider user="developer">
      <WatchdogCard status="" tell={() => {}} />
    </ServerDataProvider>,
  )
  await fireEvent.press(await screen.findByRole('button', {name: '⏸ PAUSAR VIGILANTE'}))
  expect(await screen.findByRole('button', {name: '▶ ACTIVAR VIGILANTE'})).toBeOnTheScreen()
  // Empty only once that second read was really requested.
  expect(answers).toEqual([])
})
