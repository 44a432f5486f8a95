import '../platform/fillOldBrowser'
import {registerRootComponent} from 'expo'
import {compileStylesLate} from '../platform/compileStylesLate'
import {fillOldStyles} from '../platform/fillOldStyles'
import {stopRepeatedPresses} from '../platform/hardwareKeys'
import {hastenLists} from '../platform/hastenLists'
import {readPageAddress} from '../platform/pageAddress'
import {stopStrayPresses} from '../platform/strayPresses'
import {schedulePrimeScreenOrientationPortrait} from '../playback/screenOrientation'
import {App} from './App'
import {fetchFaceAhead} from './AppInner'
import {installTvRuntimePerf} from './installTvRuntimePerf'

// First: styles are made as soon as a module runs.
fillOldStyles()
compileStylesLate()
installTvRuntimePerf()
hastenLists()
stopRepeatedPresses()
stopStrayPresses()
schedulePrimeScreenOrientationPortrait()

let Root = App
if (__DEV__ && readPageAddress()?.pathname === '/gallery') {
  // Not imported above: a released bundle would carry it.
  Root = require('../ui/gallery/GalleryScreen').GalleryScreen
}
registerRootComponent(Root)
// Not before: the line above also brings what can fetch code.
void fetchFaceAhead()
