import {Image, type ImageStyle, type StyleProp} from 'react-native'
import {resolveAppLogoAccessibilityLabel} from '../../config/packagedLogos'
import {resolveLoginLogoImageSource} from '../../theme/authLoginConfig'
import type {LoginLayoutProps} from './loginLayout.types'

/** The company's logo; one that doesn't load gives way to the app's own, for as long as the page lives. */
export function LoginLogo({form, style}: {form: LoginLayoutProps; style: StyleProp<ImageStyle>}) {
  const {look, remoteLogoFailed, setRemoteLogoFailed} = form
  return (
    <Image
      source={resolveLoginLogoImageSource({...look, remoteLogoFailed})}
      resizeMode="contain"
      accessibilityLabel={look.appName || resolveAppLogoAccessibilityLabel()}
      onError={() => setRemoteLogoFailed(true)}
      style={style}
    />
  )
}
