/*
 * Shows the login or the console, depending on a session that is kept outside React. The session
 * is read once after mounting and again at each page return, and the stage in state follows it. A
 * successful login writes the session and then opens; logging out clears it and then closes. The
 * console sits inside a data provider that is given the same session test, so both judge by one
 * source.
 */
import {type ReactNode, useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {resolvePackagedAppId} from '../config/packagedApps'
import {resolveWebFaviconHref} from '../config/packagedLogos'
import {listenToPageReturn} from '../platform/appState'
import {ServerDataProvider} from '../ui/console/serverData'
import {AuthLoginScreen} from '../ui/login/AuthLoginScreen'
import {DeveloperPanel} from './DeveloperPanel'
import {
  clearDeveloperSession,
  isDeveloperSessionActive,
  setDeveloperSession,
  validateDeveloperCredentials,
} from './developerSession'
import {developerTheme} from './developerTheme'

type DeveloperLoginGateProps = {
  onBack: () => void
  /** What an operator sees in place of the console. */
  children?: ReactNode
}

/** Keeps the curious out of the console's pages. The backend must guard its own paths. */
export function DeveloperLoginGate({onBack, children}: DeveloperLoginGateProps) {
  // "opening" lasts from the first render until the effect has read the session. It shows a
  // spinner, so a signed-in operator sees no login form flash by.
  const [stage, setStage] = useState<'opening' | 'login' | 'open'>('opening')
  const [isChecking, setIsChecking] = useState(false)
  const [error, setError] = useState('')

  // The listener's own unsubscribe function is returned as the cleanup, so a gate that has gone is
  // no longer called.
  useEffect(() => {
    const readStage = () => setStage(isDeveloperSessionActive() ? 'open' : 'login')
    readStage()
    // By the way back the page comes as it was left, whoever has signed out in its tab since.
    return listenToPageReturn(readStage)
  }, [])

  const logIn = async (user: string, password: string) => {
    setError('')
    setIsChecking(true)
    // A check that throws counts as a failed login. Without the catch the form would stay busy,
    // since the line that ends the checking would never run.
    const isRight = await validateDeveloperCredentials(user, password).catch(() => false)
    setIsChecking(false)
    if (!isRight) return setError('Usuario o contraseña incorrectos.')
    // The session comes before the stage: the provider mounted by "open" asks for it, and a later
    // page return would fall back to the login without it.
    setDeveloperSession()
    setStage('open')
  }
  // Reaches only the default panel. Children given in its place must clear the session themselves,
  // and the gate notices at the next page return.
  const logOut = () => {
    clearDeveloperSession()
    setError('')
    setStage('login')
  }

  if (stage === 'open') {
    return (
      <ServerDataProvider user="developer" isSignedIn={isDeveloperSessionActive}>
        {children ?? <DeveloperPanel onBack={onBack} onLogout={logOut} />}
      </ServerDataProvider>
    )
  }
  return (
    <View style={styles.page}>
      {stage === 'opening' ? (
        <ActivityIndicator size="large" color="#FFFFFF" />
      ) : (
        <AuthLoginScreen
          variant="panel"
          compact
          // The packaged logo's lettering is white, as the card is.
          logoUrl={resolveWebFaviconHref({companyKey: resolvePackagedAppId()})}
          title="Developer Console"
          subtitle="Acceso restringido. Solo personal autorizado."
          usernameLabel="Usuario"
          usernamePlaceholder="Usuario developer"
          passwordLabel="Contraseña"
          passwordPlaceholder="Contraseña"
          submitLabel="Entrar"
          loading={isChecking}
          error={error}
          onSubmit={logIn}
          footerText="Volver al inicio"
          onFooterPress={onBack}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, justifyContent: 'center', backgroundColor: developerTheme.ink},
})
