import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import type {PersonalPlaylistSummary} from '../../catalog/personalPlaylistSummary'
import {redactUrlCredentials} from '../../catalog/redactUrlCredentials'
import {useI18n} from '../../ui/LanguageProvider'
import {useTvRemote} from '../../ui/TVNavigationProvider'
import {
  TvSettingsActionButton,
  TvSettingsField,
  TvSettingsInput,
  TvSettingsRow,
} from '../menu/settingsControls'
import {settingsPalette} from '../menu/settingsPalette'
import {MUTED, useMenuLook} from '../menu/useMenuLook'
import {type OnPersonalListSaved, usePersonalPlaylists} from './usePersonalPlaylists'
import {usePlaylistPreviews} from './usePlaylistPreviews'

type PersonalPlaylistEditorProps = {
  onPersonalListSaved: OnPersonalListSaved
  /** The address in the field while it is being typed, else null. */
  onEditedUrlChange: (url: string | null) => void
}

/** Where a viewer without a company adds lists of their own, and takes them away. */
export function PersonalPlaylistEditor(props: PersonalPlaylistEditorProps) {
  const {t} = useI18n()
  const {scale, tint} = useMenuLook()
  const isRemote = useTvRemote()
  const lists = usePersonalPlaylists(props.onPersonalListSaved)
  const {savedUrls} = lists
  const [isSummaryShown, setIsSummaryShown] = useState(false)
  const previews = usePlaylistPreviews(savedUrls, isSummaryShown)
  const shownUrls = savedUrls.map(redactUrlCredentials)
  return (
    <>
      <Text style={[styles.muted, {fontSize: scale(14), lineHeight: scale(20)}]}>
        {t('tv.settings.playlistHint')}
      </Text>
      <TvSettingsField label={t('tv.settings.playlistUrlLabel')}>
        <TvSettingsInput
          aria-label={t('tv.settings.playlistUrlLabel')}
          value={lists.text}
          onChangeText={typed => {
            lists.setText(typed)
            props.onEditedUrlChange(typed)
          }}
          placeholder="https://…/get.php?username=…&password=…&type=m3u_plus"
          autoCapitalize="none"
          autoComplete="off"
          inputMode="url"
          showSoftInputOnFocus
          // Saved empty, it takes all lists away: that needs the button.
          onEnter={lists.text.trim() ? lists.save : undefined}
          onFocus={() => props.onEditedUrlChange(lists.text)}
          onBlur={() => props.onEditedUrlChange(null)}
          style={isRemote && {minHeight: scale(52)}}
        />
      </TvSettingsField>
      {lists.error ? (
        <Text role="alert" style={[styles.error, {fontSize: scale(14)}]}>
          {lists.error}
        </Text>
      ) : null}
      <TvSettingsActionButton
        tone="success"
        label="Guardar lista"
        loading={lists.isSaving}
        loadingLabel="Descargando y aplicando…"
        onPress={lists.save}
      />
      {lists.status ? (
        <Text role="status" style={[styles.status, {fontSize: scale(14)}]}>
          {lists.status}
        </Text>
      ) : null}

      {savedUrls.length > 0 && (
        <Text role="heading" aria-level={3} style={[styles.bold, {color: tint, fontSize: scale(15)}]}>
          {`Listas guardadas (${savedUrls.length})`}
        </Text>
      )}
      {savedUrls.length > 0 && !isRemote && !isSummaryShown && (
        <TvSettingsRow last icon="eye-outline" title="Ver resumen" onPress={() => setIsSummaryShown(true)} />
      )}
      {previews.isLoading && savedUrls.length > 0 && (
        <Text style={[styles.muted, {fontSize: scale(14)}]}>Generando vista previa…</Text>
      )}
      {previews.error ? <Text style={[styles.error, {fontSize: scale(14)}]}>{previews.error}</Text> : null}
      {savedUrls.map((url, index) => (
        <SavedM3uPreviewCard
          key={url}
          title={nameCard(shownUrls, index)}
          preview={previews.get(url)}
          onDelete={() => lists.remove([url])}
        />
      ))}
      {savedUrls.length > 0 && !isRemote && (
        <TvSettingsRow
          danger
          last
          icon="trash-outline"
          title="Borrar todas las listas"
          onPress={() => lists.remove(savedUrls)}
        />
      )}
    </>
  )
}

/** Without users and passwords two accounts of one server look the same. */
function nameCard(shownUrls: string[], index: number) {
  const url = shownUrls[index]
  return shownUrls.indexOf(url) === shownUrls.lastIndexOf(url) ? url : `${index + 1}. ${url}`
}

type PreviewCardProps = {title: string; preview?: PersonalPlaylistSummary; onDelete: () => void}

function SavedM3uPreviewCard({title, preview, onDelete}: PreviewCardProps) {
  const {scale, tint} = useMenuLook()
  const samples = preview ? describeSamples(preview) : ''
  return (
    <View style={[styles.card, {gap: scale(8), padding: scale(14), borderRadius: scale(12)}]}>
      <Text numberOfLines={2} style={[styles.bold, {color: tint, fontSize: scale(13)}]}>
        {title}
      </Text>
      <Text style={[styles.muted, {fontSize: scale(13)}]}>
        {preview ? describeCounts(preview) : 'Lista guardada'}
      </Text>
      {samples ? (
        <Text numberOfLines={2} style={[styles.muted, {fontSize: scale(12)}]}>
          {samples}
        </Text>
      ) : null}
      <TvSettingsActionButton
        tone="danger"
        label="Borrar"
        accessibilityLabel={`Borrar ${title}`}
        onPress={onDelete}
        style={styles.delete}
      />
    </View>
  )
}

const describeCounts = ({grouped}: PersonalPlaylistSummary) =>
  `TV: ${grouped.live || 0} · Películas: ${grouped.movie || 0} · Series: ${grouped.series || 0} · Radio: ${grouped.radio || 0}`

function describeSamples({samples}: PersonalPlaylistSummary) {
  const kinds = [
    ['Películas', samples.movie],
    ['TV', samples.live],
    ['Series', samples.series],
    ['Radio', samples.radio],
  ] as const
  return kinds
    .filter(([, names]) => names?.length)
    .map(([kind, names]) => `${kind}: ${names.join(', ')}`)
    .join(' · ')
}

const styles = StyleSheet.create({
  muted: {color: MUTED},
  bold: {fontWeight: '700'},
  error: {color: '#fca5a5'},
  status: {color: '#86efac'},
  card: {
    borderWidth: 1,
    borderColor: settingsPalette.cardBorder,
    backgroundColor: settingsPalette.cardBg,
  },
  delete: {alignSelf: 'flex-start'},
})
