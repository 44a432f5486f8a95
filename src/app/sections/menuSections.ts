// One chunk, like the players': these share the menu's frame and controls, and the settings what reads one's own lists.
export {loadPersonalHome, showPersonalLists} from '../../session/loadPersonalHome'
export {NotificationsSection} from './NotificationsSection'
export {ScreensSection} from './ScreensSection'
export {SettingsSection} from './SettingsSection'
