import {AppBrandSplash, type AppBrandSplashProps} from './AppBrandSplash'

type WelcomeScreenProps = Omit<AppBrandSplashProps, 'label' | 'showVersion' | 'compact'>

/** Covers the home until it is ready for the first time. */
export function WelcomeScreen({loading = false, ...splash}: WelcomeScreenProps) {
  return <AppBrandSplash {...splash} loading={loading} />
}
