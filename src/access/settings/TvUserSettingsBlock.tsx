import {useEffect, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {requestTvFocus} from '../../platform/tvFocus'
import {tellViewer} from '../../session/tellViewer'
import {changeTvClientPassword} from '../../session/tvAccount'
import {readTvDeviceLabelAsync, writeTvDeviceLabel} from '../../session/tvDevice'
import {appAlert} from '../../ui/appAlert'
import {useI18n} from '../../ui/LanguageProvider'
import {
  TvSettingsActionButton,
  TvSettingsField,
  TvSettingsInput,
  TvSettingsRow,
} from '../menu/settingsControls'
import {useMenuLook} from '../menu/useMenuLook'
import {useTask} from '../useTask'

type TvUserSettingsBlockProps = {
  companyKey: string
  tvJwt: string
  onTvLogout: () => unknown
  onOpenScreens: () => void
}

/** What a signed-in subscriber can do with the account. */
export function TvUserSettingsBlock({
  companyKey,
  tvJwt,
  onTvLogout,
  onOpenScreens,
}: TvUserSettingsBlockProps) {
  const {t} = useI18n()
  const [isPasswordOpen, setIsPasswordOpen] = useState(false)
  const passwordRow = useRef<View>(null)
  const askToLogOut = () =>
    appAlert(t('tv.menu.logoutConfirmTitle'), t('tv.menu.logoutConfirmMessage'), [
      {text: t('common.cancel'), style: 'cancel'},
      {text: t('tv.menu.logout'), style: 'destructive', onPress: onTvLogout},
    ])
  return (
    <>
      <DeviceLabelField companyKey={companyKey} />
      <View>
        <TvSettingsRow
          icon="tv-outline"
          title={t('tv.settings.manageScreens')}
          subtitle={t('tv.settings.manageScreensHint')}
          onPress={onOpenScreens}
        />
        <TvSettingsRow
          icon="lock-closed-outline"
          title={t('tv.settings.changePassword')}
          subtitle={t(`tv.settings.${isPasswordOpen ? 'changePasswordHint' : 'changePasswordCollapsed'}`)}
          hostRef={passwordRow}
          rightIcon={isPasswordOpen ? 'chevron-up' : 'chevron-down'}
          onPress={() => setIsPasswordOpen(!isPasswordOpen)}
        />
        {isPasswordOpen && (
          <PasswordForm
            tvJwt={tvJwt}
            onChanged={() => {
              // The form goes, and with it the button that had the focus.
              requestTvFocus(passwordRow.current)
              setIsPasswordOpen(false)
            }}
          />
        )}
        <TvSettingsRow
          danger
          last
          icon="log-out-outline"
          title={t('tv.menu.logout')}
          subtitle={t('tv.settings.sessionHint')}
          onPress={askToLogOut}
        />
      </View>
    </>
  )
}

function DeviceLabelField({companyKey}: {companyKey: string}) {
  const {t} = useI18n()
  const {scale} = useMenuLook()
  const [label, setLabel] = useState('')
  const {isBusy, run} = useTask()

  useEffect(() => {
    let isAbandoned = false
    void readTvDeviceLabelAsync(companyKey).then(stored => {
      if (!isAbandoned) setLabel(stored ?? '')
    })
    return () => {
      isAbandoned = true
    }
  }, [companyKey])

  const save = async () => {
    // The store's own text says less about what to do.
    const failure = await run(async () => {
      setLabel((await writeTvDeviceLabel(companyKey, label)) ?? '')
    }, '')
    if (failure === undefined) return
    if (failure) appAlert(t('common.error'), t('tv.settings.deviceLabelSaveFailed'))
    else appAlert(t('tv.settings.deviceLabelSavedTitle'), t('tv.settings.deviceLabelSavedMessage'))
  }
  return (
    <TvSettingsField label={t('tv.settings.deviceLabel')} hint={t('tv.settings.deviceLabelHint')}>
      <View style={[styles.row, {gap: scale(10)}]}>
        <TvSettingsInput
          aria-label={t('tv.settings.deviceLabel')}
          value={label}
          onChangeText={setLabel}
          placeholder={t('tv.settings.deviceLabelPlaceholder')}
          autoCapitalize="words"
          onEnter={save}
          style={styles.input}
        />
        <TvSettingsActionButton
          tone="success"
          label={t('tv.settings.saveDeviceLabel')}
          loading={isBusy}
          onPress={save}
          // Devices take the basis of a row's only flexible child for 0: both must be able to shrink.
          style={{minWidth: scale(120), flexShrink: 1}}
        />
      </View>
    </TvSettingsField>
  )
}

function PasswordForm({tvJwt, onChanged}: {tvJwt: string; onChanged: () => void}) {
  const {t} = useI18n()
  const {scale} = useMenuLook()
  const [passwords, setPasswords] = useState({currentPassword: '', newPassword: '', confirmPassword: ''})
  const {isBusy, run} = useTask()

  const save = async () => {
    const {currentPassword} = passwords
    const newPassword = passwords.newPassword.trim()
    if (!currentPassword || !newPassword) {
      return appAlert(t('common.error'), t('tv.settings.passwordFieldsRequired'))
    }
    if (newPassword !== passwords.confirmPassword.trim()) {
      return appAlert(t('common.error'), t('tv.settings.passwordMismatch'))
    }
    const failure = await run(
      () => changeTvClientPassword({currentPassword, newPassword, tvJwt}),
      t('tv.settings.passwordChangeFailed'),
    )
    if (failure === undefined) return
    if (failure) return tellViewer(tvJwt, t('common.error'), failure)
    onChanged()
    tellViewer(tvJwt, t('tv.settings.passwordChangedTitle'), t('tv.settings.passwordChangedMessage'))
  }
  return (
    <View style={{gap: scale(10), paddingVertical: scale(12)}}>
      {(['currentPassword', 'newPassword', 'confirmPassword'] as const).map(name => (
        <TvSettingsInput
          key={name}
          value={passwords[name]}
          onChangeText={text => setPasswords(now => ({...now, [name]: text}))}
          placeholder={t(`tv.settings.${name}`)}
          secureTextEntry
          autoCapitalize="none"
          autoComplete={name === 'currentPassword' ? 'current-password' : 'new-password'}
          onEnter={name === 'confirmPassword' ? save : undefined}
        />
      ))}
      <TvSettingsActionButton
        label={t('tv.settings.savePassword')}
        loading={isBusy}
        loadingLabel={t('tv.settings.savingPassword')}
        onPress={save}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', flexWrap: 'wrap'},
  // A browser's field is else as wide as 20 letters at least, and the button has no room beside it.
  input: {flexGrow: 1, flexShrink: 1, flexBasis: 180, width: 'auto', minWidth: 0},
})
