/*
 * Registers the gallery as the root component, in the app's place.
 */
import {registerRootComponent} from 'expo'
import {LiveGallery} from './LiveGallery'

registerRootComponent(LiveGallery)
