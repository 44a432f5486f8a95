import {renderHook, waitFor} from '@testing-library/react-native'
import * as tvFocus from '../platform/tvFocus'
import {useReturningFocus} from './useReturningFocus'

test('a page goes on where it was left, whatever had the focus until then', async () => {
  const request = jest.spyOn(tvFocus, 'requestTvFocus').mockReturnValue(true)
  const page = await renderHook(useReturningFocus, {initialProps: {isCovered: false}})
  const coverWhileFocusMoves = async () => {
    await page.rerender({isCovered: true})
    page.result.current('Todas')
    await page.rerender({isCovered: false})
    page.result.current('Buscar')
  }
  page.result.current('Acción')
  await coverWhileFocusMoves()
  await waitFor(() => expect(request.mock.calls).toEqual([['Acción']]))

  page.result.current('Drama')
  await coverWhileFocusMoves()
  await waitFor(() => expect(request.mock.calls).toEqual([['Acción'], ['Drama']]))
})
