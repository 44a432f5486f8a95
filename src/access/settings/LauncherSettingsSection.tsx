import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {isPersonalPlaylistAllowedForCompany} from '../../catalog/personalPlaylistUrls'
import {isBrowser} from '../../platform/device'
import {useI18n} from '../../ui/LanguageProvider'
import {LanguageToggle} from '../../ui/LanguageToggle'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {LauncherMenuPage} from '../menu/LauncherMenuPage'
import {TvSettingsInfoBanner} from '../menu/settingsCards'
import {TvSettingsActionButton} from '../menu/settingsControls'
import {
  TvSettingsDivider,
  TvSettingsGrid,
  TvSettingsGridCol,
  TvSettingsProfileHeader,
  TvSettingsSection,
  useSettingsWideLayout,
} from '../menu/settingsLayout'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {PersonalPlaylistEditor} from './PersonalPlaylistEditor'
import {TvClientProfileSummary} from './TvClientProfileSummary'
import {TvUserSettingsBlock} from './TvUserSettingsBlock'
import type {OnPersonalListSaved} from './usePersonalPlaylists'

type LauncherSettingsSectionProps = {
  companyKey: string
  tvJwt: string
  accessAuthType: string
  /** The login name. */
  tvUsuarioLabel: string
  onTvLogout: () => unknown
  onOpenScreens: () => void
  onReloadCatalog: () => unknown
  isReloadingCatalog: boolean
  onPersonalListSaved: OnPersonalListSaved
  onBack: () => void
}

/** The account, the viewer's own lists and the preferences. */
export function LauncherSettingsSection(props: LauncherSettingsSectionProps) {
  const {companyKey, tvJwt} = props
  const {t} = useI18n()
  const isWide = useSettingsWideLayout()
  const isRemote = useTvRemote()
  const [editedUrl, setEditedUrl] = useState<string | null>(null)
  const hasLists = isPersonalPlaylistAllowedForCompany(companyKey)
  const isSignedIn = props.accessAuthType === 'USER_LOGIN' && tvJwt !== ''

  const preferences = (
    <TvSettingsSection flush title={t('tv.settings.sectionPreferences')}>
      <Hint text={t('tv.settings.languageHint')} />
      <LanguageToggle variant="settings" />
      <Hint text={t('tv.settings.reloadCatalogHint')} />
      <TvSettingsActionButton
        icon="refresh"
        label={t('tv.settings.reloadCatalog')}
        loading={props.isReloadingCatalog}
        loadingLabel={t('tv.settings.reloadCatalogBusy')}
        onPress={props.onReloadCatalog}
      />
    </TvSettingsSection>
  )
  const sessionHint = isSignedIn && (
    <TvSettingsSection>
      <Hint text={t('tv.settings.profileSessionHint')} />
    </TvSettingsSection>
  )
  const columns = hasLists && isWide && !isRemote
  const content = hasLists && (
    <TvSettingsGridCol wide={columns} flex={0.55}>
      <TvSettingsSection flush title={t('tv.settings.sectionContent')}>
        <PersonalPlaylistEditor
          onPersonalListSaved={props.onPersonalListSaved}
          onEditedUrlChange={setEditedUrl}
        />
      </TvSettingsSection>
    </TvSettingsGridCol>
  )
  return (
    <LauncherMenuPage
      title={t('tv.settings.title')}
      onBack={props.onBack}
      // At a desk nothing covers the field.
      renderOverlay={inset =>
        editedUrl !== null &&
        (!isBrowser || inset > 0) && <UrlPreview url={editedUrl} keyboardInset={inset} />
      }
    >
      {isSignedIn ? (
        <>
          <TvSettingsProfileHeader username={props.tvUsuarioLabel} hint={t('tv.settings.accountHint')} />
          <TvSettingsGrid wide={isWide}>
            <TvSettingsGridCol wide={isWide} flex={1.2}>
              <TvSettingsSection first flush title={t('tv.settings.sectionAccount')}>
                <TvClientProfileSummary companyKey={companyKey} tvJwt={tvJwt} />
              </TvSettingsSection>
            </TvSettingsGridCol>
            <TvSettingsGridCol wide={isWide} flex={0.8}>
              <TvSettingsSection first={isWide} flush title={t('tv.settings.sectionAccountActions')}>
                <TvUserSettingsBlock
                  companyKey={companyKey}
                  tvJwt={tvJwt}
                  onTvLogout={props.onTvLogout}
                  onOpenScreens={props.onOpenScreens}
                />
              </TvSettingsSection>
            </TvSettingsGridCol>
          </TvSettingsGrid>
        </>
      ) : (
        <TvSettingsSection first title={t('tv.settings.sectionAccount')}>
          <TvSettingsInfoBanner text={t('tv.settings.accountLoginRequired')} />
        </TvSettingsSection>
      )}
      {/* A remote gets no further than the last button. */}
      {isRemote && sessionHint}
      <TvSettingsDivider />
      <TvSettingsGrid wide={columns}>
        {isRemote && content}
        <TvSettingsGridCol wide={columns} flex={0.45}>
          {preferences}
        </TvSettingsGridCol>
        {!isRemote && content}
      </TvSettingsGrid>
      {!isRemote && sessionHint}
    </LauncherMenuPage>
  )
}

function Hint({text}: {text: string}) {
  const {scale} = useMenuLook()
  return <Text style={[styles.muted, {fontSize: scale(13), lineHeight: scale(19)}]}>{text}</Text>
}

/** The on-screen keyboard covers the field, and an address is long. */
function UrlPreview({url, keyboardInset}: {url: string; keyboardInset: number}) {
  const {t} = useI18n()
  const {scale} = useMenuLook()
  return (
    <View
      style={[styles.preview, {bottom: keyboardInset > 0 ? keyboardInset + 10 : 220, padding: scale(14)}]}
    >
      <Text style={[styles.muted, {fontSize: scale(12)}]}>{t('tv.settings.playlistUrlLabel')}</Text>
      <Text numberOfLines={3} style={[styles.url, {fontSize: scale(16)}]}>
        {url.trim() || '…'}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  muted: {color: MUTED},
  preview: {
    position: 'absolute',
    right: 16,
    left: 16,
    gap: 4,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.3)',
    backgroundColor: '#111827',
    pointerEvents: 'none',
  },
  url: {color: '#FFFFFF', fontWeight: '600'},
})
