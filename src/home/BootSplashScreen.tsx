/*
 * Maps a company's splash settings to the props of WelcomeScreen and fills the gaps: the spinner
 * colour stands in for a missing accent colour, appName for a blank greeting, and an empty string
 * for a missing subtitle.
 */
import type {SplashProps} from '../theme/splashTheme'
import {WelcomeScreen} from './WelcomeScreen'

type BootSplash = SplashProps & {
  accentColor?: string
  companyKey?: string
  greetingApp?: string
  appName?: string
}

/** The welcome as a company configures it. */
export function BootSplashScreen({splash = {}, loading = false}: {splash?: BootSplash; loading?: boolean}) {
  const {logoUrl, logoSize, backgroundColor, textColor, companyKey} = splash
  return (
    <WelcomeScreen
      {...{logoUrl, logoSize, backgroundColor, textColor, companyKey, loading}}
      accentColor={splash.accentColor || splash.spinnerColor}
      subtitle={splash.text?.trim() ?? ''}
      companyName={splash.greetingApp?.trim() || splash.appName || ''}
    />
  )
}
