// One chunk, like the players': these share the menu's frame and controls.
export {NotificationsSection} from './NotificationsSection'
export {ScreensSection} from './ScreensSection'
export {SettingsSection} from './SettingsSection'
