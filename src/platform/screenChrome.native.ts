import {NavigationBar} from 'expo-navigation-bar'
import {lockAsync, OrientationLock} from 'expo-screen-orientation'
import {StatusBar} from 'expo-status-bar'
import {Platform} from 'react-native'
import type {ScreenChrome} from './screenChrome.types'

export const lockLandscape: ScreenChrome['lockLandscape'] = () => lockAsync(OrientationLock.LANDSCAPE)

export const lockPortrait: ScreenChrome['lockPortrait'] = () => lockAsync(OrientationLock.PORTRAIT_UP)

export const setSystemBarsHidden: ScreenChrome['setSystemBarsHidden'] = async hidden => {
  // Each on its own: a device without the one bar still has the other.
  try {
    StatusBar.setHidden(hidden, 'slide')
  } catch {}
  try {
    // Android shows a hidden bar for a while when it is swiped in.
    if (Platform.OS === 'android') NavigationBar.setHidden(hidden)
  } catch {}
}

export const canPageFillScreen: ScreenChrome['canPageFillScreen'] = () => false

export const enterPageFullscreen: ScreenChrome['enterPageFullscreen'] = async () => {}

export const exitPageFullscreen: ScreenChrome['exitPageFullscreen'] = async () => {}
