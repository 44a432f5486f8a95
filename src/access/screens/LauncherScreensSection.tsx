import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {Icon} from '../../ui/Icon'
import {useI18n} from '../../ui/LanguageProvider'
import {LauncherMenuPage} from '../menu/LauncherMenuPage'
import {TvSettingsActionButton} from '../menu/settingsControls'
import {TvSettingsSection} from '../menu/settingsLayout'
import {UsageBar} from '../menu/UsageBar'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {ScreenCard} from './ScreenCard'
import {useLinkedScreens} from './useLinkedScreens'

type LauncherScreensSectionProps = {
  companyKey: string
  tvJwt: string
  accessAuthType: string
  tvDeviceId: string
  /** The login name. */
  userLabel: string
  /** How access was granted, where nobody logs in. */
  launcherFilterLabel: string
  onTvLogout: () => unknown
  onBack: () => void
}

/** The account's screens and devices, with the buttons to unlink them. */
export function LauncherScreensSection(props: LauncherScreensSectionProps) {
  const {companyKey, tvJwt, userLabel, onTvLogout, tvDeviceId, accessAuthType} = props
  const {t} = useI18n()
  const {scale, inset, tint} = useMenuLook()
  const isUserLogin = accessAuthType === 'USER_LOGIN'
  const canUnlink = isUserLogin && tvJwt !== ''
  const linked = useLinkedScreens({companyKey, tvJwt, canUnlink, onTvLogout, currentDeviceId: tvDeviceId})
  const {payload, loading, error, refreshing} = linked
  const {screens, allowedScreens, activeScreens, unassignedDevices} = payload
  const isAtLimit = allowedScreens > 0 && activeScreens >= allowedScreens
  const filterLabel = props.launcherFilterLabel.replace(/^por ip\s*—\s*/i, 'IP: ')

  return (
    <LauncherMenuPage title={t('tv.pages.screens')} onBack={props.onBack}>
      <View
        style={[
          styles.header,
          {gap: inset(14), padding: scale(20), paddingHorizontal: inset(20)},
          isAtLimit && {borderColor: '#f59e0b'},
        ]}
      >
        <Icon name="tv-outline" size={scale(28)} color={tint} />
        <View style={styles.titles}>
          <Text style={[styles.bold, {color: tint, fontSize: scale(18)}]}>{t('tv.screens.title')}</Text>
          <Text style={[styles.muted, {fontSize: scale(13)}]}>
            {userLabel
              ? t('tv.screens.subtitleUser', {user: userLabel})
              : filterLabel || t('tv.screens.subtitle')}
          </Text>
        </View>
        {allowedScreens > 0 && (
          <Text
            style={[
              styles.bold,
              styles.count,
              {color: isAtLimit ? '#fcd34d' : '#86efac', fontSize: scale(20)},
            ]}
          >
            {`${activeScreens} / ${allowedScreens}`}
          </Text>
        )}
      </View>
      {allowedScreens > 0 && (
        <View style={{paddingHorizontal: inset(20)}}>
          <UsageBar used={activeScreens} allowed={allowedScreens} />
        </View>
      )}

      <TvSettingsSection>
        {isUserLogin && !canUnlink && (
          <Text style={[styles.hint, {fontSize: scale(14)}]}>{t('tv.screens.loginHint')}</Text>
        )}
        {loading && (
          <View style={[styles.line, {gap: scale(10)}]}>
            <ActivityIndicator color={tint} />
            <Text style={[styles.muted, {fontSize: scale(14)}]}>{t('tv.screens.loading')}</Text>
          </View>
        )}
        {error ? (
          <View style={[styles.line, {gap: scale(10)}]}>
            <Icon name="alert-circle-outline" size={scale(18)} color="#fca5a5" />
            <Text role="alert" style={[styles.error, {fontSize: scale(14)}]}>
              {error}
            </Text>
          </View>
        ) : null}
        {!loading && !error && screens.length === 0 && (
          <View style={[styles.empty, {gap: scale(12), padding: scale(24)}]}>
            <Icon name="tv-outline" size={scale(48)} color={MUTED} />
            <Text style={[styles.muted, styles.centred, {fontSize: scale(15), lineHeight: scale(22)}]}>
              {t('tv.screens.empty')}
            </Text>
          </View>
        )}
        {screens.map((screen, index) => (
          <ScreenCard
            key={String(screen.id)}
            screen={screen}
            index={index}
            currentDeviceId={tvDeviceId}
            canUnlink={canUnlink}
            unlinkingDeviceId={linked.busyId}
            onUnlinkDevice={linked.onUnlinkDevice}
            onDeleteScreen={linked.onDeleteScreen}
          />
        ))}
        {unassignedDevices > 0 && (
          <View style={[styles.line, {gap: scale(10)}]}>
            <Icon name="information-circle-outline" size={scale(18)} color="#fcd34d" />
            <Text style={[styles.unassigned, {fontSize: scale(14)}]}>
              {t('tv.screens.unassignedHint', {count: unassignedDevices})}
            </Text>
          </View>
        )}
        {(screens.length > 0 || error !== '') && !loading && (
          <TvSettingsActionButton
            icon="refresh"
            label={t('tv.screens.refresh')}
            loading={refreshing}
            loadingLabel={t('tv.screens.refreshing')}
            onPress={linked.onRefresh}
          />
        )}
      </TvSettingsSection>
    </LauncherMenuPage>
  )
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: 'transparent',
  },
  titles: {flexGrow: 1, flexShrink: 1, flexBasis: 120, minWidth: 0, gap: 2},
  // Devices take the basis of a row's only flexible child for 0.
  count: {flexShrink: 1, marginLeft: 'auto'},
  bold: {fontWeight: '800'},
  muted: {flexShrink: 1, color: MUTED},
  hint: {color: '#fbbf24'},
  line: {flexDirection: 'row', alignItems: 'center'},
  error: {flex: 1, color: '#fca5a5'},
  unassigned: {flex: 1, color: '#fcd34d'},
  empty: {alignItems: 'center'},
  centred: {textAlign: 'center'},
})
