/*
 * Checks what the preview dialog shows where no trial player is drawn: the notice, the default
 * subtitle and the counter, once without transports and once with three.
 */
import {render, screen} from '@testing-library/react-native'
import type {DevTransport} from '../../playback/devTransports'
import {DevStreamPreviewModal} from './DevStreamPreviewModal'

jest.mock('../../platform/video', () => jest.requireActual('../../platform/video.fake'))

const transport: DevTransport = {mode: 'direct', url: 'http://tv.example/1', engine: 'file', label: 'DIRECTO'}

// The counter starts at 1 even for an empty list: min(0 + 1, max(0, 1)) gives [1/0], and three
// transports give [1/3].
test.each([
  [[], '0'],
  [[transport, {...transport, mode: 'raw'}, {...transport, mode: 'remux'}], '3'],
] as [DevTransport[], string][])('a device says where streams are tried, %#', async (transports, total) => {
  await render(<DevStreamPreviewModal visible title="Canal 1" transports={transports} onClose={() => {}} />)
  expect(screen.getByText(/solo en la versión web/)).toBeTruthy()
  expect(screen.getByText('REPRODUCTOR DE PRUEBA')).toBeTruthy()
  expect(screen.getByText(`MODO: — ·  [1/${total}]`)).toBeTruthy()
})
