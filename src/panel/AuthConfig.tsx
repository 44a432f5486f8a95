import {useState} from 'react'
import {FlatList, ScrollView, StyleSheet, Text, View} from 'react-native'
import {isLostChange} from '../config/lostChanges'
import {AppTextInput} from '../ui/AppTextInput'
import {appAlert} from '../ui/appAlert'
import {CustomButton} from '../ui/CustomButton'
import {MovingRows} from '../ui/console/MovingRows'
import {
  useServerChange,
  useServerData,
  useServerReload,
  useShowSaved,
  useTellUser,
} from '../ui/console/serverData'
import {useMeantPress} from '../ui/useMeantPress'
import {
  type AuthEntry,
  addAuthEntry,
  type ClientAuthConfig,
  fetchAuthEntries,
  fetchClientAuthConfig,
  removeAuthEntry,
} from './accessMode'
import {findMade} from './findMade'
import {isValidIpOrCidr} from './isValidIpOrCidr'
import {ACCESS_OUTDATED, saveAccess} from './saveAccess'

const formats =
  'Use formato IPv4/IPv6. Ejemplos: 192.168.1.10, 192.168.1.0/24, 2001:db8:0:0:0:0:0:1 o 2001:db8::/64'
const placeholder = 'ej: 192.168.1.10, 192.168.1.0/24, 2001:db8::1... o 2001:db8::/64'
const modeWords: Record<string, string | undefined> = {
  whitelist: 'whitelist/ip',
  open: 'libre',
  login: 'login',
}
const mark = (label: string, isChosen: boolean) => (isChosen ? `${label} ✓` : label)
const activeWord = (isOn: unknown) => (isOn ? 'activa' : 'inactiva')

type NewEntry = Omit<AuthEntry, 'id'> & {clientKey: string}
/** What was sent without an answer, and what the lists held before it. */
type LostEntry = NewEntry & {before: readonly AuthEntry[]}

const isSameEntry = (one: Omit<AuthEntry, 'id'>, other: Omit<AuthEntry, 'id'>) =>
  one.entry === other.entry && one.listType === other.listType

async function addOnce({lost, ...entry}: NewEntry & {lost?: LostEntry}) {
  const entries = lost ? await fetchAuthEntries(entry.clientKey) : []
  return findMade(entries, lost?.before ?? [], known => isSameEntry(known, entry)) ?? addAuthEntry(entry)
}

/** One company's access mode and its lists of addresses. */
export function useAuthConfigState(clientKey: string) {
  const config = useServerData(clientKey, ['accessMode'], () => fetchClientAuthConfig(clientKey))
  const entries = useServerData(clientKey, ['accessEntries'], () => fetchAuthEntries(clientKey))
  const [newEntry, setNewEntry] = useState('')
  const [type, setType] = useState<AuthEntry['listType']>('whitelist')
  const [lost, setLost] = useState<LostEntry>()
  const saving = useServerChange(clientKey, saveAccess)
  const adding = useServerChange(clientKey, addOnce)
  const removing = useServerChange(clientKey, removeAuthEntry)
  const {tell, tellRefusal} = useTellUser()
  const {isMeant} = useMeantPress(entries.data?.map(({id}) => id))
  const showSaved = useShowSaved(clientKey)
  const reload = useServerReload(clientKey)

  const follow = <Answer,>(tag: string, change: Promise<Answer>, take: (answer: Answer) => void) =>
    change.then(take, error => {
      tellRefusal(tag, error, 'Fallo al conectar con el backend')
      // It may have been done all the same.
      void reload('accessMode')
      void reload('accessEntries')
    })

  const addEntry = () => {
    const entry = newEntry.trim()
    if (!entry || adding.isPending) return
    if (!isValidIpOrCidr(entry)) return appAlert('IP inválida', formats)
    const sent = {clientKey, entry, listType: type}
    const again = lost && isSameEntry(lost, sent) ? lost : undefined
    const before = again?.before ?? entries.data
    const answer = adding.send({...sent, lost: again}).catch(error => {
      if (isLostChange(error) && before) setLost({...sent, before})
      throw error
    })
    void follow('addEntry error', answer, added => {
      if (!added) return tell('Error al agregar entrada')
      if (again) setLost(undefined)
      showSaved<AuthEntry[]>(['accessEntries'], known => [added, ...known.filter(({id}) => id !== added.id)])
      setNewEntry(now => (now === newEntry ? '' : now))
    })
  }
  const removeEntry = (id: number) => {
    if (!isMeant(id)) return
    void follow('removeEntry error', removing.send(id), isRemoved => {
      if (!isRemoved) {
        // Others may have removed it before.
        void reload('accessEntries')
        return tell('Error al eliminar')
      }
      showSaved<AuthEntry[]>(['accessEntries'], known => known.filter(entry => entry.id !== id))
    })
  }
  const saveConfig = (pressed: ClientAuthConfig) => {
    const press = {clientKey, shown: config.data ?? null, pressed}
    void follow('saveConfig error', saving.send(press), ({isOutdated, config: answer}) => {
      if (!answer && !isOutdated) return tell('Error', 'No se pudo guardar configuración')
      showSaved(['accessMode'], () => answer)
      if (isOutdated) tell(...ACCESS_OUTDATED)
      else tell('Guardado')
    })
  }

  return {
    config: config.data,
    /** What the server says isn't known yet, or couldn't be read. */
    isUnknown: config.data === undefined,
    hasFailed: config.isError || entries.isError,
    retry: () => Promise.all([config.refetch(), entries.refetch()]),
    entries: entries.data ?? [],
    newEntry,
    setNewEntry,
    type,
    setType,
    loading: saving.isPending || adding.isPending || removing.isPending,
    addEntry,
    removeEntry,
    saveConfig,
  }
}

/** How a company's viewers get in: freely, with a login, or by their address. */
export function AuthConfig({clientKey, onClose}: {clientKey: string; onClose: () => void}) {
  const access = useAuthConfigState(clientKey)
  const {config, loading, type} = access
  const mode = config?.authMode ?? ''
  const whitelist = Boolean(config?.whitelistEnabled)
  const blacklist = Boolean(config?.blacklistEnabled)
  const isBlocked = loading || access.isUnknown

  const choice = (key: string, label: string, save: () => void) => (
    <CustomButton
      title={mark(label, mode === key)}
      variant={mode === key ? 'green' : 'blue'}
      disabled={isBlocked}
      onPress={save}
    />
  )
  return (
    <ScrollView style={styles.page} keyboardShouldPersistTaps="handled">
      <MovingRows style={styles.content}>
        <Text role="heading" style={styles.title}>
          Acceso (libre, login o IP)
        </Text>
        <Text style={styles.hint}>
          Libre: app pública sin login TV ni IP obligatoria. Login: usuario/clave. Whitelist: listas IP en el
          servidor.
        </Text>
        {access.hasFailed && (
          <View style={styles.failure}>
            <Text role="alert" style={styles.failureText}>
              No se pudo leer la configuración de acceso.
            </Text>
            <CustomButton title="Reintentar" onPress={() => void access.retry()} />
          </View>
        )}

        <Text style={styles.label}>Modo de acceso de la empresa</Text>
        <View style={styles.row}>
          {choice('open', 'Libre', () => access.saveConfig({authMode: 'open'}))}
          {choice('login', 'Login', () => access.saveConfig({authMode: 'login'}))}
          {choice('whitelist', 'Whitelist/IP', () =>
            access.saveConfig({authMode: 'whitelist', whitelistEnabled: true}),
          )}
        </View>
        {mode !== '' && (
          <Text style={styles.hint}>
            Actual: {modeWords[mode] ?? 'login'} · whitelist {activeWord(whitelist)} · blacklist{' '}
            {activeWord(blacklist)}
          </Text>
        )}

        <Text style={styles.label}>Listas IP (solo aplican cuando el modo es whitelist/IP)</Text>
        {mode === 'whitelist' && (
          <View style={styles.row}>
            <CustomButton
              title={whitelist ? 'Whitelist activa ✓' : 'Whitelist inactiva'}
              variant={whitelist ? 'green' : 'purple'}
              disabled={isBlocked}
              onPress={() => access.saveConfig({whitelistEnabled: !whitelist})}
            />
            <CustomButton
              title={blacklist ? 'Blacklist activa ✓' : 'Blacklist inactiva'}
              variant={blacklist ? 'green' : 'purple'}
              disabled={isBlocked}
              onPress={() => access.saveConfig({blacklistEnabled: !blacklist})}
            />
          </View>
        )}

        <Text style={styles.label}>Agregar IP a {type}</Text>
        <View style={styles.row}>
          <AppTextInput
            aria-label="Dirección IP"
            value={access.newEntry}
            onChangeText={access.setNewEntry}
            onSubmitEditing={access.addEntry}
            placeholder={placeholder}
            autoCapitalize="none"
            autoCorrect={false}
            style={styles.input}
          />
          <CustomButton
            title={loading ? '...' : 'Agregar'}
            variant="green"
            disabled={loading}
            onPress={access.addEntry}
          />
        </View>
        <View style={styles.row}>
          <CustomButton
            title={mark('Whitelist', type === 'whitelist')}
            variant={type === 'whitelist' ? 'blue' : 'purple'}
            onPress={() => access.setType('whitelist')}
          />
          <CustomButton
            title={mark('Blacklist', type === 'blacklist')}
            variant={type === 'blacklist' ? 'blue' : 'purple'}
            onPress={() => access.setType('blacklist')}
          />
        </View>

        <Text style={styles.label}>Entradas</Text>
        <FlatList
          data={access.entries}
          keyExtractor={({id}) => String(id)}
          renderItem={({item: {id, entry, listType}}) => (
            <View style={styles.entry}>
              <Text selectable style={styles.entryText}>
                {entry} ({listType})
              </Text>
              <CustomButton
                title="X"
                accessibilityLabel={`Quitar ${entry}`}
                variant="danger"
                disabled={loading}
                style={styles.remove}
                onPress={() => access.removeEntry(id)}
              />
            </View>
          )}
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          style={styles.entries}
        />
        <CustomButton title="Cerrar" onPress={onClose} style={styles.close} />
      </MovingRows>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#FFFFFF'},
  content: {width: '100%', maxWidth: 860, alignSelf: 'center', gap: 12, padding: 20, paddingBottom: 48},
  title: {color: '#0f172a', fontSize: 20, fontWeight: '800'},
  hint: {color: '#64748b', fontSize: 13, lineHeight: 19},
  label: {marginTop: 10, color: '#334155', fontSize: 13, fontWeight: '700'},
  row: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  input: {flex: 1, width: 'auto', minWidth: 220},
  entries: {maxHeight: 480},
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 6,
    borderBottomWidth: 1,
    borderBottomColor: '#e2e8f0',
  },
  entryText: {flex: 1, color: '#0f172a', fontSize: 14},
  remove: {minWidth: 44},
  close: {alignSelf: 'flex-start', marginTop: 16},
  failure: {gap: 10, padding: 14, borderRadius: 10, backgroundColor: '#fef2f2', alignItems: 'flex-start'},
  failureText: {color: '#b91c1c', fontSize: 14},
})
