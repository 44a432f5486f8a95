/*
 * Presses back where no section is open and a remote is in use, the one case that leads to the
 * question about leaving, and reads the open alerts after each pair of presses.
 */
import {renderHook} from '@testing-library/react-native'
import {dropAppAlerts, openAppAlerts} from '../ui/appAlert'
import {useShellBack} from './useShellBack'

test('back on a television’s home asks once, and anew after the session’s end took the question away', async () => {
  const home = {
    sections: {homeSection: '', setHomeSection: () => {}},
    live: {goBackInLive: () => false},
    titles: {closeTitle: () => false, selectedMovieChannel: null, selectedSeriesChannel: null},
    playback: {
      playbackUrl: '',
      controller: {exitNativeFullscreenIfActive: () => false, nativeVideoFullscreen: false},
    },
    tvRemote: true,
  } as const
  const {result} = await renderHook(() => useShellBack(home))
  for (let time = 0; time < 2; time++) {
    result.current()
    // The list below must hold exactly one alert, so a second press that stacked another would
    // fail.
    result.current()
    expect(openAppAlerts.get()).toMatchObject([{title: 'Salir de la aplicación'}])
    dropAppAlerts()
  }
})
