import {registerRootComponent} from 'expo'
import {schedulePrimeScreenOrientationPortrait} from '../playback/screenOrientation'
import {App} from './App'
import {installTvRuntimePerf} from './installTvRuntimePerf'

installTvRuntimePerf()
schedulePrimeScreenOrientationPortrait()
registerRootComponent(App)
