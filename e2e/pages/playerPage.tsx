/*
 * Registers PlayerGallery as the app's root component and hands it homeStyles.
 */
import {registerRootComponent} from 'expo'
import {homeStyles} from '../../src/home/homeStyles'
import {PlayerGallery} from '../../src/player/gallery/PlayerGallery'

registerRootComponent(() => <PlayerGallery styles={homeStyles} />)
