/*
 * Registers the gallery as the root component, once `hastenLists` has run.
 */
import {registerRootComponent} from 'expo'
import {hastenLists} from '../src/platform/hastenLists'
import {GalleryScreen} from '../src/ui/gallery/GalleryScreen'

hastenLists()
registerRootComponent(GalleryScreen)
