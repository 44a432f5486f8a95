import {useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {KeptView} from '../../platform/KeptView'
import type {LauncherNotification} from '../../session/launcherNotifications'
import {useI18n} from '../../ui/LanguageProvider'
import {useBackStep} from '../../ui/useBackStep'
import {useReturningFocus} from '../../ui/useReturningFocus'
import {LauncherMenuPage} from '../menu/LauncherMenuPage'
import {TvSettingsActionButton} from '../menu/settingsControls'
import {TvSettingsSection} from '../menu/settingsLayout'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {InAppNotificationDetailView} from './InAppNotificationDetailView'
import {isInAppLauncherNotification} from './isInAppLauncherNotification'
import {LauncherNotificationCard} from './LauncherNotificationCard'
import {useNotifications} from './useNotifications'

type LauncherNotificationsSectionProps = {
  companyKey: string
  tvJwt: string
  accessAuthType: string
  onBack: () => void
}

/** The company's notices, and the titles that the viewer has begun. */
export function LauncherNotificationsSection(props: LauncherNotificationsSectionProps) {
  const {companyKey, tvJwt, accessAuthType, onBack} = props
  const {t} = useI18n()
  const {scale} = useMenuLook()
  const [openNotice, setOpenNotice] = useState<LauncherNotification | null>(null)
  const close = () => setOpenNotice(null)
  const notices = useNotifications(companyKey, tvJwt, close)
  const {list, loading, error} = notices
  useBackStep(close, {isOpen: openNotice !== null})

  const rememberFocus = useReturningFocus({isCovered: openNotice !== null})
  const hint = {fontSize: scale(14), lineHeight: scale(20)}
  const page = (
    <LauncherMenuPage title={t('tv.pages.notifications')} onBack={onBack}>
      <TvSettingsSection first>
        {accessAuthType === 'USER_LOGIN' && !tvJwt && (
          <Text style={[styles.amber, hint]}>{t('tv.notifications.loginHint')}</Text>
        )}
        {list.some(({id}) => isInAppLauncherNotification(id)) && (
          <View style={styles.clear}>
            <TvSettingsActionButton
              tone="danger"
              icon="trash-outline"
              label={t('tv.notifications.clear')}
              loading={notices.isClearing}
              onPress={notices.askToClear}
              style={styles.shrinking}
            />
          </View>
        )}
        {loading && <ActivityIndicator color="#FFFFFF" />}
        {error ? (
          <Text role="alert" style={[styles.error, hint]}>
            {error}
          </Text>
        ) : null}
        {!companyKey && <Text style={[styles.amber, hint]}>{t('tv.notifications.noCompany')}</Text>}
        {companyKey !== '' && !loading && !error && list.length === 0 && (
          <Text style={[styles.muted, hint]}>{t('tv.notifications.empty')}</Text>
        )}
        {list.map(notification => {
          const isNotice = isInAppLauncherNotification(notification.id)
          return (
            <LauncherNotificationCard
              key={notification.id}
              notification={notification}
              disabled={!isNotice && !notification.id.startsWith('cw-')}
              onPress={() => {
                if (isNotice) setOpenNotice(notification)
              }}
            />
          )
        })}
      </TvSettingsSection>
    </LauncherMenuPage>
  )
  return (
    <View style={styles.fill}>
      <KeptView isHidden={openNotice !== null}>
        <View style={styles.fill} onFocus={event => rememberFocus(event.target)}>
          {page}
        </View>
      </KeptView>
      {openNotice && (
        <LauncherMenuPage
          title={t('tv.pages.notifications')}
          closeLabel="Cerrar aviso"
          onBack={close}
          isTextOnly={!openNotice.linkUrl?.trim()}
        >
          <InAppNotificationDetailView notification={openNotice} />
        </LauncherMenuPage>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1, width: '100%'},
  amber: {color: '#fbbf24'},
  error: {color: '#fca5a5'},
  muted: {color: MUTED},
  shrinking: {flexShrink: 1},
  clear: {flexDirection: 'row', justifyContent: 'flex-end'},
})
