import {registerRootComponent} from 'expo'
import {hastenLists} from '../platform/hastenLists'
import {schedulePrimeScreenOrientationPortrait} from '../playback/screenOrientation'
import {App} from './App'
import {installTvRuntimePerf} from './installTvRuntimePerf'

installTvRuntimePerf()
hastenLists()
schedulePrimeScreenOrientationPortrait()
registerRootComponent(App)
