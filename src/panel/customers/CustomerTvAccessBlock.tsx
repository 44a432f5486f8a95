import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {isLostChange} from '../../config/lostChanges'
import {formatScreenDeviceSummary} from '../../session/tvDevice'
import {AppTextInput} from '../../ui/AppTextInput'
import {askFirst} from '../../ui/askFirst'
import {useTellUser} from '../../ui/console/serverData'
import {ChoiceChips} from '../../ui/form/ChoiceChips'
import {takeTurns} from '../takeTurns'
import {RegistryButton} from './RegistryButton'
import {CR_COLORS, customerRegistryStyles} from './registryLook'
import {DEFAULT_ALLOWED_SCREENS, normalizeAllowedScreens, SCREEN_PRESETS} from './screenLimits'
import {addServiceUnit, countUnits, isOffered, nameUnits, sumUnits} from './serviceUnits'
import {
  deletePanelTvUser,
  findPanelTvUsers,
  type LoginClienteEmpresa,
  revokePanelTvScreenSession,
  type ServiceAffiliation,
  type TvUserSession,
  updatePanelTvUserAllowedScreens,
} from './tvUsers'

type CustomerTvAccessBlockProps = {
  companyKey: string
  user: LoginClienteEmpresa
  /** After every change; with the login's id when it was deleted. */
  onChanged?: (deletedLoginId?: number) => Promise<unknown>
}

const LIMIT_OUTDATED =
  'El límite ya había cambiado desde otro equipo o pestaña, así que no se guardó nada. Revise cómo está ahora y, si hace falta, vuelva a pulsar.'

const plural = (count: number, word: string) => `${word}${count === 1 ? '' : 's'}`

/** One TV login: its limit of screens, its services and its devices. */
export function CustomerTvAccessBlock({companyKey, user, onChanged}: CustomerTvAccessBlockProps) {
  const stored = String(user.allowedScreens || DEFAULT_ALLOWED_SCREENS)
  // `over` is what the server had when this was saved; what is only typed has none.
  const [edit, setEdit] = useState<{text: string; over?: string}>({text: stored, over: stored})
  // Another limit on the server takes its place, unless it still has to be saved.
  if (edit.over !== undefined && edit.over !== stored) setEdit({text: stored, over: stored})
  const typed = edit.text
  const setTyped = (text: string) => setEdit({text})
  const limit = normalizeAllowedScreens(typed.trim() || stored)

  const {tell, tellFailure} = useTellUser()
  const services = user.serviceAffiliations ?? []
  const sessions = user.sessions ?? []
  const active = user.activeSessionsCount ?? 0
  const isAtLimit = active >= limit
  const units = sumUnits(services)

  const readNewest = async () => {
    const users = await findPanelTvUsers(companyKey.trim(), user.usuarioCi, {asksAnew: true})
    return users.find(({id}) => id === user.id)
  }
  const fail = async (tag: string, error: unknown, otherwise: string) => {
    tellFailure(tag, error, otherwise)
    // Then all is read anew.
    if (isLostChange(error)) return
    // A colleague may have changed or deleted it before.
    const isGone = await readNewest().then(
      newest => !newest,
      () => false,
    )
    await onChanged?.(isGone ? user.id : undefined)
  }

  const saveLimit = async () => {
    // Without a word of the user's it must not take away what was sold since.
    const newest = edit.over === undefined ? undefined : await readNewest()
    // What stands there may have been saved here a moment ago.
    const expected = [user.allowedScreens, limit]
    if (newest && !expected.includes(newest.allowedScreens)) throw new Error(LIMIT_OUTDATED)
    return updatePanelTvUserAllowedScreens(user.id, limit)
  }
  const handleSaveScreens = () =>
    takeTurns(`login ${user.id}`, saveLimit).then(
      answer => {
        const saved = normalizeAllowedScreens(answer.allowedScreens || limit)
        setEdit(now => (now === edit ? {text: String(saved), over: stored} : now))
        tell('Guardado', `Límite actualizado a ${saved} pantalla(s).`)
        return onChanged?.()
      },
      error => fail('updatePanelTvUserAllowedScreens', error, 'No se pudo guardar'),
    )
  /** The presses whose unit doesn't show yet. */
  const [adding, setAdding] = useState<readonly {unitOf: number}[]>([])
  const addUnit = (service: ServiceAffiliation) => {
    const press = {unitOf: service.id}
    setAdding(now => [...now, press])
    return takeTurns(`login ${user.id}`, () => addServiceUnit(companyKey, user, service.id))
      .then(found => {
        if (!found) return
        tell(
          'Unidad agregada',
          `La respuesta del servidor se perdió, pero la unidad está: ${service.serviceName} tiene ahora ${nameUnits(found)}.`,
        )
      })
      .catch(error => tellFailure('addServiceUnit', error, 'No se pudo agregar la unidad'))
      .then(() => onChanged?.())
      .finally(() => setAdding(now => now.filter(other => other !== press)))
  }
  const handleDelete = () =>
    askFirst(
      'Eliminar acceso TV',
      `¿Eliminar el acceso TV de ${user.nombreClienteUsuario} (${user.usuarioCi})?`,
      'Eliminar',
      () =>
        deletePanelTvUser(user.id).then(
          () => {
            tell('Eliminado', 'Acceso TV eliminado correctamente.')
            return onChanged?.(user.id)
          },
          error => fail('deletePanelTvUser', error, 'No se pudo eliminar'),
        ),
    )
  const unlink = ({deviceLabel, deviceType, deviceId}: TvUserSession) =>
    askFirst(
      'Desvincular pantalla',
      `¿Quitar la pantalla "${deviceLabel || deviceType || deviceId}"?`,
      'Desvincular',
      () =>
        revokePanelTvScreenSession(companyKey.trim(), deviceId).then(
          () => onChanged?.(),
          error => fail('revokePanelTvScreenSession', error, 'No se pudo desvincular'),
        ),
    )

  return (
    <View
      role="group"
      aria-label={`Acceso TV de ${user.usuarioCi}`}
      style={[styles.block, isAtLimit && styles.full]}
    >
      <Text role="heading" style={styles.heading}>
        Acceso TV
      </Text>
      <Text style={styles.text}>Usuario TV: {user.usuarioCi}</Text>
      <Text style={[styles.text, isAtLimit && styles.fullText]}>
        Sesiones activas: {active} / {limit} {plural(limit, 'pantalla')} ·{' '}
        {user.screensManualOverride ? 'límite manual' : 'por servicios'}
      </Text>
      <Text style={styles.text}>
        {services.length === 0
          ? 'Sin servicios afiliados en catálogo (límite por defecto: 3 pantallas)'
          : `${services.length} ${plural(services.length, 'servicio')} · ${nameUnits(units)}: ${services
              .map(service => `${service.serviceName} ×${countUnits(service)}`)
              .join(', ')}`}
      </Text>
      {services.map(service => (
        <ServiceLine
          key={service.id}
          {...{service}}
          addingCount={adding.filter(({unitOf}) => unitOf === service.id).length}
          onAdd={user.screensManualOverride ? undefined : () => void addUnit(service)}
        />
      ))}

      <Text style={customerRegistryStyles.caption}>Límite de pantallas</Text>
      <ScreenPresetChips value={typed} onChange={setTyped} />
      <View style={customerRegistryStyles.line}>
        <RegistryButton kind="Primary" title="Guardar límite" onPress={() => void handleSaveScreens()} />
        <Link isDanger text="Eliminar acceso TV" onPress={handleDelete} />
      </View>

      {sessions.length === 0 ? (
        <Text style={customerRegistryStyles.hint}>Sin pantallas vinculadas.</Text>
      ) : (
        <Text style={customerRegistryStyles.caption}>Pantallas vinculadas</Text>
      )}
      {sessions.map(session => (
        <View key={session.id ?? session.deviceId} style={styles.row}>
          <Text style={[styles.text, styles.grow]}>
            {[
              session.deviceLabel || 'Pantalla sin nombre',
              formatScreenDeviceSummary(session.deviceType),
              session.active ? 'Activa' : 'Inactiva',
            ]
              .filter(Boolean)
              .join(' · ')}
          </Text>
          <Link isDanger text="Desvincular" onPress={() => unlink(session)} />
        </View>
      ))}
    </View>
  )
}

type ServiceLineProps = {
  service: ServiceAffiliation
  /** Units on their way. */
  addingCount: number
  /** Left out where a unit more would change nothing. */
  onAdd?: () => void
}

function ServiceLine({service, addingCount, onAdd}: ServiceLineProps) {
  const {serviceName, screensPerService, quantity} = service
  return (
    <View style={styles.row}>
      <Text style={[styles.text, styles.grow]}>
        {serviceName} · {screensPerService} pant./u. × {quantity} = {screensPerService * quantity}
      </Text>
      {addingCount > 0 && (
        <Text role="status" style={customerRegistryStyles.hint}>
          Agregando {addingCount}…
        </Text>
      )}
      {!isOffered(service) ? (
        <Text style={customerRegistryStyles.hint}>Inactivo</Text>
      ) : (
        onAdd && <Link label={`Una unidad más de ${serviceName}`} text="+1" onPress={onAdd} />
      )}
    </View>
  )
}

const presets = SCREEN_PRESETS.map(value => ({value, label: `${value} pantallas`}))

/** The usual limits, and a field for any other. */
export function ScreenPresetChips({value, onChange}: {value: string; onChange: (text: string) => void}) {
  return (
    <View style={customerRegistryStyles.line}>
      <ChoiceChips
        label="Límite de pantallas"
        options={presets}
        value={value.trim() && normalizeAllowedScreens(value)}
        onChange={screens => onChange(String(screens))}
      />
      <Text style={styles.text}>Otro:</Text>
      <AppTextInput
        aria-label="Otro límite"
        value={value}
        onChangeText={text => onChange(takeNewDigit(value, text))}
        keyboardType="number-pad"
        style={styles.other}
      />
    </View>
  )
}

/** The field holds one digit: another one takes its place, wherever it was typed. */
function takeNewDigit(before: string, text: string) {
  const digits = text.replace(/\D/g, '')
  return digits.length > 1 ? digits.replace(before, '').slice(-1) : digits
}

type LinkProps = {text: string; label?: string; isDanger?: boolean; onPress: () => void}

function Link({text, label = text, isDanger = false, onPress}: LinkProps) {
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={styles.link}>
      <Text style={[styles.linkText, isDanger && styles.danger]}>{text}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  block: {gap: 8, padding: 14, borderRadius: 12, borderWidth: 1, borderColor: CR_COLORS.border},
  full: {borderColor: '#f59e0b'},
  heading: {color: CR_COLORS.textPrimary, fontSize: 15, fontWeight: '700'},
  text: {color: CR_COLORS.textPrimary, fontSize: 14, lineHeight: 20},
  fullText: {color: '#b45309', fontWeight: '700'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  grow: {flex: 1},
  other: {width: 56, textAlign: 'center'},
  link: {minHeight: 40, justifyContent: 'center', paddingHorizontal: 8},
  linkText: {color: CR_COLORS.brand, fontSize: 14, fontWeight: '700'},
  danger: {color: CR_COLORS.danger},
})
