import {useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {customerStatusDisplay, normalizeCustomerStatusValue} from '../../session/customerStatus'
import {fetchTvClientAccountProfile, type TvClientAccountProfile} from '../../session/tvAccount'
import {useRetryWhile} from '../../session/useRetryWhile'
import {Icon} from '../../ui/Icon'
import {useI18n} from '../../ui/LanguageProvider'
import type {TextKey} from '../../ui/translate'
import {explainFailure} from '../explainFailure'
import {TvSettingsMetricCard} from '../menu/settingsCards'
import {useSettingsWideLayout} from '../menu/settingsLayout'
import {settingsPalette} from '../menu/settingsPalette'
import {UsageBar} from '../menu/UsageBar'
import {MUTED, useMenuLook} from '../menu/useMenuLook'

type ProfileAnswer = {profile: TvClientAccountProfile | null; error: string; attempt: number}

/** What the account allows, and how much of it is in use. */
export function TvClientProfileSummary({companyKey, tvJwt}: {companyKey: string; tvJwt: string}) {
  const {t} = useI18n()
  const {scale} = useMenuLook()
  const [answer, setAnswer] = useState<ProfileAnswer | null>(null)
  const [attempt, setAttempt] = useState(0)
  const loadFailed = t('tv.settings.profileLoadFailed')

  useEffect(() => {
    let isAbandoned = false
    let profile: TvClientAccountProfile | null = null
    void explainFailure(async () => {
      profile = await fetchTvClientAccountProfile(companyKey, tvJwt)
    }, loadFailed).then(error => {
      if (!isAbandoned) setAnswer({profile, error, attempt})
    })
    return () => {
      isAbandoned = true
    }
  }, [companyKey, tvJwt, loadFailed, attempt])
  const isFailed = answer !== null && answer.error !== '' && answer.attempt === attempt
  useRetryWhile(isFailed, () => setAttempt(now => now + 1))

  if (!answer) {
    return (
      <View style={[styles.row, styles.centred, {gap: scale(10)}]}>
        <ActivityIndicator color="#FFFFFF" />
        <Text style={[styles.muted, {fontSize: scale(14)}]}>{t('tv.settings.profileLoading')}</Text>
      </View>
    )
  }
  if (answer.error) {
    return (
      <Text role="alert" style={[styles.error, {fontSize: scale(14)}]}>
        {answer.error}
      </Text>
    )
  }
  return answer.profile && <Profile profile={answer.profile} />
}

const statusColors = {active: '#86efac', suspended: '#fca5a5', inactive: MUTED}
const limitTexts: Record<string, TextKey> = {
  services: 'tv.settings.profileLimitServices',
  manual: 'tv.settings.profileLimitManual',
}

function Profile({profile}: {profile: TvClientAccountProfile}) {
  const {t} = useI18n()
  const {scale, tint} = useMenuLook()
  const wide = useSettingsWideLayout()
  const used = Number(profile.activeSessionsCount) || 0
  const allowed = Number(profile.allowedScreens) || 0
  const available = Number(profile.screensAvailable) || 0
  const status = profile.customerStatus || profile.estado
  const limitSource = t(limitTexts[profile.limitSource ?? ''] ?? 'tv.settings.profileLimitDefault')
  const services = profile.serviceAffiliations ?? []
  const line = [wide ? styles.row : undefined, {gap: scale(10)}]
  const modules = [
    {label: 'tv.settings.profileModuleTv', icon: 'tv-outline', isActive: profile.tvDigitalActivo},
    {label: 'tv.settings.profileModuleSeries', icon: 'film-outline', isActive: profile.seriesActivo},
    {label: 'tv.settings.profileModuleMovies', icon: 'videocam-outline', isActive: profile.peliculasActivo},
  ] as const
  return (
    <View style={{gap: scale(14)}}>
      <View style={line}>
        <TvSettingsMetricCard
          label={t('tv.settings.profileScreensTitle')}
          value={`${used} / ${allowed}`}
          sub={
            available > 0
              ? t('tv.settings.profileScreensAvailable', {count: available})
              : t('tv.settings.profileScreensFull')
          }
          warn={used >= allowed}
        />
        <TvSettingsMetricCard
          label={t('tv.settings.profileStatus')}
          value={customerStatusDisplay(status).label}
          sub={limitSource}
          accent={statusColors[normalizeCustomerStatusValue(status)]}
        />
      </View>
      <UsageBar used={used} allowed={allowed} />
      <View style={line}>
        <DetailCell label={t('tv.settings.profileLimitSource')} value={limitSource} />
        <DetailCell label={t('tv.settings.profileServicesTitle')} value={profile.servicesSummary ?? ''} />
      </View>
      {services.length > 0 && (
        <View style={{gap: scale(8)}}>
          <Text style={[styles.bold, {color: tint, fontSize: scale(14)}]}>
            {t('tv.settings.profileServicesTitle')}
          </Text>
          <View style={[wide && styles.wrapped, {gap: scale(8)}]}>
            {services.map(service => (
              <View
                key={String(service.id)}
                style={[
                  styles.service,
                  {gap: scale(2), padding: scale(12), borderRadius: scale(10)},
                  wide && styles.wideService,
                ]}
              >
                <Text style={[styles.bold, {color: tint, fontSize: scale(14)}]}>
                  {service.serviceName || service.serviceCode || t('tv.settings.profileServiceUnnamed')}
                </Text>
                <Text style={[styles.muted, {fontSize: scale(12)}]}>
                  {t('tv.settings.profileServiceScreens', {
                    per: service.screensPerService,
                    qty: service.quantity,
                    total: service.totalScreens,
                  })}
                </Text>
                {service.serviceInfo ? (
                  <Text style={[styles.muted, {fontSize: scale(12)}]}>{service.serviceInfo}</Text>
                ) : null}
              </View>
            ))}
          </View>
        </View>
      )}
      <View style={[styles.wrapped, {gap: scale(8)}]}>
        {modules.map(({label, icon, isActive}) => (
          <StatChip key={label} label={t(label)} icon={icon} active={isActive === true} />
        ))}
      </View>
    </View>
  )
}

function StatChip({label, icon, active}: {label: string; icon: string; active: boolean}) {
  const {scale} = useMenuLook()
  return (
    <View
      style={[
        styles.chip,
        {gap: scale(6), paddingHorizontal: scale(12), paddingVertical: scale(7)},
        active && styles.activeChip,
      ]}
    >
      <Icon name={icon} size={scale(15)} color={active ? '#86efac' : MUTED} />
      <Text style={[styles.bold, {color: active ? '#bbf7d0' : MUTED, fontSize: scale(12)}]}>{label}</Text>
    </View>
  )
}

function DetailCell({label, value}: {label: string; value: string}) {
  const {scale, tint} = useMenuLook()
  if (!value) return null
  return (
    <View style={styles.cell}>
      <Text style={[styles.muted, {fontSize: scale(12)}]}>{label}</Text>
      <Text numberOfLines={2} style={[styles.bold, {color: tint, fontSize: scale(14)}]}>
        {value}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row'},
  centred: {alignItems: 'center'},
  wrapped: {flexDirection: 'row', flexWrap: 'wrap'},
  muted: {color: MUTED},
  error: {color: '#fca5a5'},
  bold: {fontWeight: '700'},
  cell: {flexGrow: 1, flexShrink: 1, minWidth: 0, gap: 2},
  service: {
    borderWidth: 1,
    borderColor: settingsPalette.cardBorder,
    backgroundColor: settingsPalette.cardBg,
  },
  wideService: {flexGrow: 1, minWidth: 220},
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 999,
    borderWidth: 1,
    borderColor: 'rgba(148, 163, 184, 0.3)',
  },
  activeChip: {borderColor: 'rgba(34, 197, 94, 0.45)', backgroundColor: 'rgba(34, 197, 94, 0.12)'},
})
