import {useRef, useState} from 'react'
import {Image, Pressable, Text, type TextInput, View} from 'react-native'
import {focusField} from '../platform/focusField'
import {BasicTextInput} from '../ui/BasicTextInput'
import {type OfficeTextKey, useOfficeI18n} from '../ui/console/useOfficeI18n'
import {LanguageToggle} from '../ui/LanguageToggle'
import {usePanelStyles} from './panelContext'
import type {LoginAnswer} from './usePanelSession'

type PanelCompanyLoginFormProps = {
  loading: boolean
  onSubmit: (username: string, password: string) => Promise<LoginAnswer>
  onCancel: () => void
}

const FORM_ID = 'tovix-panel-login'
const logo: number = require('../../assets/logo_dravo.png')

export function PanelCompanyLoginForm({loading, onSubmit, onCancel}: PanelCompanyLoginFormProps) {
  const {t} = useOfficeI18n()
  const styles = usePanelStyles()
  const [username, setUsername] = useState('')
  const [password, setPassword] = useState('')
  const [isPasswordShown, setIsPasswordShown] = useState(false)
  const [error, setError] = useState('')
  const passwordInput = useRef<TextInput>(null)

  const refuse = (text: string, field: OfficeTextKey) => {
    setError(text)
    // The button that was pressed has lost it.
    focusField(FORM_ID, t(field))
  }
  const submit = async () => {
    if (loading) return
    if (!username.trim()) return refuse(t('panel.login.errorUserRequired'), 'panel.login.username')
    if (!password) return refuse(t('panel.login.errorPassRequired'), 'panel.login.password')
    setError('')
    const answer = await onSubmit(username.trim(), password)
    if (answer.error) refuse(answer.error, 'panel.login.password')
    if (answer.clearPassword) {
      setPassword('')
      setIsPasswordShown(false)
    }
  }
  const type = (set: (text: string) => void) => (text: string) => {
    set(text)
    setError('')
  }
  const toggleLabel = t(isPasswordShown ? 'panel.login.hidePassword' : 'panel.login.showPassword')

  return (
    <View style={styles.loginCenter}>
      <View style={styles.loginCard}>
        <View style={styles.loginCardHeader}>
          <View style={styles.loginHeaderPixels}>
            {[0, 1, 2].map(index => (
              <View key={index} style={styles.loginHeaderPixel} />
            ))}
          </View>
          <Text role="heading" style={styles.loginCardHeaderTitle}>
            {t('panel.login.title')}
          </Text>
        </View>
        <View id={FORM_ID} style={styles.loginCardBody}>
          <View style={styles.loginLogo}>
            <Image
              source={logo}
              resizeMode="contain"
              role="img"
              aria-label="Lumatrix"
              style={{width: '100%', height: '100%'}}
            />
          </View>
          <Text style={styles.loginIntro}>{t('panel.login.intro')}</Text>
          <LanguageToggle compact style={{alignSelf: 'flex-end'}} />
          {!!error && (
            <View role="alert" style={styles.loginErrorBox}>
              <Text style={styles.loginErrorText}>{error}</Text>
            </View>
          )}
          <Text style={styles.loginFieldLabel}>{t('panel.login.username')}</Text>
          <BasicTextInput
            aria-label={t('panel.login.username')}
            value={username}
            onChangeText={type(setUsername)}
            editable={!loading}
            placeholder={t('panel.login.usernamePlaceholder')}
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="username"
            returnKeyType="next"
            submitBehavior="submit"
            blurOnSubmit={false}
            onSubmitEditing={() => passwordInput.current?.focus()}
            style={styles.loginInput}
          />
          <Text style={styles.loginFieldLabel}>{t('panel.login.password')}</Text>
          <View style={styles.loginPassWrap}>
            <BasicTextInput
              ref={passwordInput}
              aria-label={t('panel.login.password')}
              value={password}
              onChangeText={type(setPassword)}
              submitBehavior="submit"
              blurOnSubmit={false}
              onSubmitEditing={submit}
              editable={!loading}
              placeholder={t('panel.login.passwordPlaceholder')}
              secureTextEntry={!isPasswordShown}
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="current-password"
              style={[styles.loginInput, styles.loginInputPass]}
            />
            <Pressable
              role="button"
              aria-label={toggleLabel}
              onPress={() => setIsPasswordShown(!isPasswordShown)}
              style={styles.loginEyeInner}
            >
              <Text style={styles.loginEyeText}>{toggleLabel}</Text>
            </Pressable>
          </View>
          <Pressable
            role="button"
            disabled={loading}
            onPress={submit}
            style={[styles.loginPrimaryBtn, loading && styles.loginPrimaryBtnDisabled]}
          >
            <Text style={styles.loginPrimaryBtnText}>
              {t(loading ? 'panel.login.submitting' : 'panel.login.submit')}
            </Text>
          </Pressable>
        </View>
      </View>
      <Pressable role="link" onPress={onCancel} style={styles.loginFooterLink}>
        <Text style={styles.loginFooterLinkText}>{t('panel.login.backHome')}</Text>
      </Pressable>
    </View>
  )
}
