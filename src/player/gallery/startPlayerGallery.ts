/*
 * Registers the gallery as the app's root as soon as it is loaded.
 */
import {registerRootComponent} from 'expo'
import {PlayerGallery} from './PlayerGallery'

registerRootComponent(PlayerGallery)
