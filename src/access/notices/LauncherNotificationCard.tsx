import {StyleSheet, Text, View} from 'react-native'
import {API_BASE} from '../../config/appEnvironment'
import type {LauncherNotification} from '../../session/launcherNotifications'
import {resolveNotificationImageUri} from '../../theme/notificationImage'
import {Icon} from '../../ui/Icon'
import {useI18n} from '../../ui/LanguageProvider'
import {TvButton} from '../../ui/TvButton'
import {settingsPalette} from '../menu/settingsPalette'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {isInAppLauncherNotification} from './isInAppLauncherNotification'
import {NotificationImage} from './NotificationImage'

type LauncherNotificationCardProps = {
  notification: LauncherNotification
  disabled: boolean
  onPress: () => void
}

const icons: Record<string, {name: string; color: string; tint: string}> = {
  star: {name: 'star', color: '#fbbf24', tint: 'rgba(251, 191, 36, 0.16)'},
  alert: {name: 'alert-circle', color: '#fca5a5', tint: 'rgba(239, 68, 68, 0.16)'},
  play: {name: 'play-circle', color: '#93c5fd', tint: 'rgba(59, 130, 246, 0.16)'},
  link: {name: 'link', color: '#93c5fd', tint: 'rgba(59, 130, 246, 0.16)'},
}
const bell = {name: 'notifications', color: '#93c5fd', tint: 'rgba(59, 130, 246, 0.16)'}

export function LauncherNotificationCard({notification, disabled, onPress}: LauncherNotificationCardProps) {
  const {t} = useI18n()
  const {scale, inset, tint} = useMenuLook()
  const {title, subtitle, relativeTime, iconHint, kind, read} = notification
  const imageUri = resolveNotificationImageUri(notification.imageUrl, API_BASE)
  const isNotice = isInAppLauncherNotification(notification.id)
  const icon = icons[iconHint?.toLowerCase() ?? ''] ?? bell
  const side = scale(44)
  return (
    <TvButton
      variant="row"
      accessibilityLabel={title}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, {borderRadius: scale(16)}, disabled && styles.disabled]}
    >
      <View style={[styles.card, {borderRadius: scale(14)}, isNotice && read && styles.read]}>
        <NotificationImage
          uri={imageUri}
          label={title || t('tv.notifications.promo')}
          style={{width: '100%', height: scale(148)}}
        />
        <View style={[styles.body, {gap: inset(14), padding: inset(14)}]}>
          {!imageUri && (
            <View
              style={[
                styles.icon,
                {width: side, height: side, borderRadius: scale(12), backgroundColor: icon.tint},
              ]}
            >
              <Icon name={icon.name} size={scale(22)} color={icon.color} />
            </View>
          )}
          <View style={[styles.texts, {gap: scale(6)}]}>
            <View style={[styles.line, {gap: scale(8)}]}>
              <Text style={[styles.title, {color: tint, fontSize: scale(16)}]}>{title}</Text>
              {isNotice && !read && <Badge text={t('tv.notifications.newBadge')} />}
              {imageUri !== '' && kind?.toLowerCase() === 'promo' && (
                <Badge text={t('tv.notifications.promo')} />
              )}
            </View>
            {subtitle ? (
              <Text
                numberOfLines={imageUri ? 2 : 3}
                style={[styles.muted, {fontSize: scale(14), lineHeight: scale(20)}]}
              >
                {subtitle}
              </Text>
            ) : null}
            <View style={[styles.line, styles.footer]}>
              <Text style={[styles.muted, {fontSize: scale(12)}]}>{relativeTime}</Text>
              {isNotice && (
                <View style={[styles.more, {gap: scale(4)}]}>
                  <Text style={[styles.moreText, {fontSize: scale(13)}]}>
                    {t('tv.notifications.tapToRead')}
                  </Text>
                  <Icon name="chevron-forward" size={scale(14)} color="#60a5fa" />
                </View>
              )}
            </View>
          </View>
        </View>
      </View>
    </TvButton>
  )
}

function Badge({text}: {text: string}) {
  const {scale} = useMenuLook()
  return <Text style={[styles.badge, {fontSize: scale(11), paddingHorizontal: scale(8)}]}>{text}</Text>
}

const styles = StyleSheet.create({
  button: {width: '100%'},
  disabled: {opacity: 0.85},
  card: {
    width: '100%',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: 'rgba(59, 130, 246, 0.55)',
    backgroundColor: settingsPalette.cardBg,
  },
  read: {borderColor: settingsPalette.cardBorder},
  body: {flexDirection: 'row', alignItems: 'flex-start'},
  icon: {alignItems: 'center', justifyContent: 'center'},
  texts: {flex: 1, minWidth: 0},
  line: {flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap'},
  footer: {justifyContent: 'space-between'},
  title: {flexShrink: 1, fontWeight: '700'},
  muted: {color: MUTED},
  more: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center'},
  moreText: {flexShrink: 1, color: '#60a5fa', fontWeight: '600'},
  badge: {
    paddingVertical: 2,
    borderRadius: 999,
    backgroundColor: 'rgba(59, 130, 246, 0.25)',
    color: '#bfdbfe',
    fontWeight: '700',
    overflow: 'hidden',
  },
})
