/*
 * Mounts GalleryScreen in a root as tall as the window, after stopRepeatedPresses has run.
 */
import {createRoot} from 'react-dom/client'
import {stopRepeatedPresses} from '../../src/platform/hardwareKeys'
import {GalleryScreen} from '../../src/ui/gallery/GalleryScreen'

stopRepeatedPresses()
document.body.style.margin = '0'
const root = document.getElementById('root')!
Object.assign(root.style, {display: 'flex', height: '100vh'})
createRoot(root).render(<GalleryScreen />)
