import {InteractionManager} from 'react-native'
import {isBrowser} from './device'

/** Lists wait for idle time to draw what comes next, and a browser has none until a scroll has ended. */
export function hastenLists(): void {
  if (isBrowser) InteractionManager.setDeadline(8)
}
