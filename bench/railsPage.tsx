import {registerRootComponent} from 'expo'
import {GalleryScreen} from '../src/ui/gallery/GalleryScreen'

registerRootComponent(GalleryScreen)
