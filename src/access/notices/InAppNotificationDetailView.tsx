import {StyleSheet, Text, View} from 'react-native'
import {API_BASE} from '../../config/appEnvironment'
import {openLink} from '../../platform/openLink'
import type {LauncherNotification} from '../../session/launcherNotifications'
import {resolveNotificationImageUri} from '../../theme/notificationImage'
import {TvSettingsActionButton} from '../menu/settingsControls'
import {TvSettingsSection} from '../menu/settingsLayout'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {NotificationImage} from './NotificationImage'
import {toNoticeLink} from './toNoticeLink'

/** The whole of a company's notice, with its link. */
export function InAppNotificationDetailView({notification}: {notification: LauncherNotification}) {
  const {scale, tint} = useMenuLook()
  const text = notification.subtitle?.trim()
  const link = toNoticeLink(notification.linkUrl)
  return (
    <TvSettingsSection first>
      <Text role="heading" style={[styles.title, {color: tint, fontSize: scale(24)}]}>
        {notification.title || 'Aviso'}
      </Text>
      {notification.relativeTime ? (
        <Text style={[styles.muted, {fontSize: scale(13)}]}>{notification.relativeTime}</Text>
      ) : null}
      <NotificationImage
        uri={resolveNotificationImageUri(notification.imageUrl, API_BASE)}
        label="Imagen del aviso"
        resizeMode="contain"
        style={{width: '100%', maxWidth: scale(640), height: scale(280), alignSelf: 'center'}}
      />
      <Text
        style={[
          text ? {color: tint} : styles.muted,
          {fontSize: scale(16), lineHeight: scale(25), maxWidth: scale(760)},
        ]}
      >
        {text || 'Este aviso no incluye texto adicional.'}
      </Text>
      {notification.linkUrl?.trim() ? (
        <View style={styles.link}>
          <TvSettingsActionButton
            tone="link"
            icon="open-outline"
            label={notification.linkLabel?.trim() || 'Abrir enlace'}
            onPress={() => {
              if (link) void openLink(link)
            }}
          />
        </View>
      ) : null}
    </TvSettingsSection>
  )
}

const styles = StyleSheet.create({
  title: {fontWeight: '800'},
  muted: {color: MUTED},
  link: {alignSelf: 'flex-start'},
})
