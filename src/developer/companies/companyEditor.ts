/*
 * Turns a stored company into the flat values of the editor's form, and what was typed back into
 * the changes to send. The sections laid out for the screen also decide which fields are read from
 * a company and compared on saving. The access mode and its two lists go a separate way: they are
 * read, compared and shaped by functions of their own, so a save may have two parts.
 * checkCompanyValues belongs before buildClientChange, which refuses nothing itself.
 */
import type {ClientAuthConfig} from '../../panel/accessMode'
import type {FormField} from '../../ui/form/formField.types'
import {pickChanges} from '../../ui/form/pickChanges'
import type {Client, ClientChange} from '../api/companies'
import type {AccessMode, CompanyValues, FieldGroup} from './companyForm.types'
import {
  accessFields,
  brandGroup,
  companyGroup,
  contactGroup,
  geofencingField,
  iptvGroup,
  locationGroup,
  moduleGroup,
} from './companyGroups'

export type EditClientSection = {key: string; label: string; groups: readonly FieldGroup<CompanyValues>[]}

/**
 * Takes the place of the optional placeholder while there is no panel user, because a password is
 * then needed with the username. Otherwise the spread of false adds nothing.
 */
const hasNoPanelUser: Pick<FormField<CompanyValues>, 'placeholder'> = {placeholder: 'Mínimo 8 caracteres'}

/** `hadPanelUser`: whether the company had one when the editor opened. */
export function listEditClientSections(hadPanelUser: boolean): EditClientSection[] {
  // A company field placed in one of these groups is read, compared and sent without further code,
  // since recordNames is made from them. The argument changes texts only, not which fields there
  // are.
  return [
    {key: 'empresa', label: 'Nombre y RIF', groups: [companyGroup]},
    {key: 'contacto', label: 'Contacto', groups: [contactGroup]},
    {key: 'ubicacion', label: 'Ubicación sede', groups: [locationGroup]},
    {key: 'marca', label: 'Marca en la app', groups: [brandGroup]},
    {
      key: 'modulos',
      label: 'Módulos y seguridad',
      groups: [
        {heading: 'Módulos y seguridad', fields: [geofencingField]},
        {
          ...moduleGroup,
          hint: 'Desactive un módulo para que los usuarios de esta empresa no lo vean en el inicio (TV en vivo, radio, series o películas). La URL de lista IPTV está en la sección «Lista IPTV / EPG».',
        },
      ],
    },
    {
      key: 'iptv',
      label: 'Lista IPTV / EPG',
      groups: [
        {
          ...iptvGroup,
          hint: 'Estos datos se guardan en la empresa y el backend los devuelve con el token (`companyRuntimeConfig`). Tras cambiar la URL, pulse Guardar y luego sincronice para importar canales al tema.',
        },
      ],
    },
    {
      key: 'seguridad',
      label: 'Seguridad (IP / login)',
      groups: [
        {
          heading: 'Seguridad de acceso',
          hint: 'Libre: la app pública arranca sin pedir usuario/clave ni validar IP. Login: credenciales TV (JWT). IP / whitelist: listas en el servidor (x-forwarded-for detrás de proxy). Pulse Guardar en el pie del formulario para aplicar el modo elegido.',
          fields: accessFields,
        },
      ],
    },
    {
      key: 'usuario_panel',
      label: 'Usuario del panel',
      groups: [
        {
          heading: 'Acceso al panel (/panel)',
          hint: hadPanelUser
            ? 'Puede cambiar la contraseña rellenando los dos campos nuevos. Deje en blanco para no cambiarla.'
            : 'Esta empresa se creó sin usuario de panel. Asígnele usuario y contraseña para que pueda entrar en /panel.',
          fields: [
            {
              name: 'panelUsername',
              label: 'Usuario del panel',
              placeholder: 'usuario_empresa',
              capitals: 'none',
            },
            {name: 'panelPrincipalName', label: 'Nombre del administrador', placeholder: 'Nombre completo'},
            {
              name: 'panelUserEmail',
              label: 'Correo del administrador',
              placeholder: 'admin@empresa.com',
              keyboard: 'email-address',
              capitals: 'none',
            },
            {
              name: 'panelUserPhone',
              label: 'Teléfono del administrador',
              placeholder: 'Teléfono',
              keyboard: 'phone-pad',
            },
            {
              name: 'panelPassword',
              kind: 'password',
              label: 'Nueva contraseña del panel',
              placeholder: 'Opcional si no cambia',
              ...(!hadPanelUser && hasNoPanelUser),
            },
            {
              name: 'panelPasswordRepeat',
              kind: 'password',
              label: 'Repetir contraseña',
              placeholder: 'Igual que la anterior',
            },
          ],
        },
      ],
    },
    {key: 'api_crm', label: 'API / CRM', groups: []},
  ]
}

const accessNames = ['authMode', 'whitelistEnabled', 'blacklistEnabled'] as const
/**
 * Worked out once on loading. The access fields are left out because they don't travel in the
 * client's change, and both password fields because they start empty instead of being read from
 * the record.
 */
const recordNames = listEditClientSections(true)
  .flatMap(({groups}) => groups.flatMap(({fields}) => fields))
  .filter(({name}) => !accessNames.some(access => access === name) && !name.startsWith('panelPassword'))

export function readCompanyValues(client: Client): CompanyValues {
  const record = Object.fromEntries(
    recordNames.map(({name, kind}) => {
      const value = client[name as keyof Client]
      // An absent value becomes '' or false, so none of these fields holds undefined: a company
      // without a city gives '', one without permitirSeries gives false.
      return [name, kind === 'switch' ? Boolean(value) : String(value ?? '')]
    }),
  )
  // Access counts as unknown until readAccessValues supplies it. Empty passwords mean that a text
  // found there later was typed.
  return {...record, ...noAccess, panelPassword: '', panelPasswordRepeat: ''} as CompanyValues
}

const noAccess = {authMode: null, whitelistEnabled: false, blacklistEnabled: false}

/** A mode that this console can't name marks none, and stays as it is until one is chosen. */
export function readAccessValues(config?: ClientAuthConfig | null): AccessValues {
  const mode = config?.authMode?.trim().toLowerCase()
  // Case and outer blanks don't matter for the mode: ' Login ' is login. The lists are read even
  // under an unnamed mode: 'ip_validation' with whitelistEnabled true gives null and true.
  return {
    authMode: ['open', 'login', 'whitelist'].includes(mode ?? '') ? (mode as AccessMode) : null,
    whitelistEnabled: Boolean(config?.whitelistEnabled),
    blacklistEnabled: Boolean(config?.blacklistEnabled),
  }
}

/** What stops a save, in words; empty when nothing does. */
export function checkCompanyValues(values: CompanyValues, hadPanelUser: boolean): string {
  // The order of the checks decides which message shows: a repetition typed alone is a mismatch,
  // not a short password. Passwords are compared with their blanks, the username without.
  const {panelPassword, panelPasswordRepeat} = values
  const hasUsername = values.panelUsername.trim() !== ''
  const changesPassword = panelPassword !== '' || panelPasswordRepeat !== ''
  if (changesPassword && panelPassword !== panelPasswordRepeat) return 'Las contraseñas no coinciden'
  if (changesPassword && panelPassword.length < 8) return 'La contraseña debe tener al menos 8 caracteres'
  if (!hadPanelUser && hasUsername && !panelPassword)
    return 'Indique la contraseña para el nuevo usuario del panel'
  if (changesPassword && !hasUsername) return 'Indique el usuario del panel'
  // A username of blanks counts as cleared. Without a former user the same blanks pass, as the
  // company just stays without one.
  if (hadPanelUser && !hasUsername) return 'El usuario del panel no puede quedar vacío.'
  return ''
}

/** Only what was changed; null when nothing was. */
export function buildClientChange(
  id: number,
  before: CompanyValues,
  values: CompanyValues,
): ClientChange | null {
  const changes = pickChanges(before, values)
  // Only the record's names are kept, so a change of access alone ends in null here and has to be
  // found by pickAccessChange.
  const changed = recordNames.filter(({name}) => name in changes)
  const entries = changed.map(({name}) => {
    const value = values[name]
    return [name, typeof value === 'string' && trimmedNames.has(name) ? value.trim() : value]
  })
  // The password isn't among recordNames, so it joins here, untrimmed; the repetition isn't sent.
  if (values.panelPassword) entries.push(['panelPassword', values.panelPassword])
  return entries.length > 0 ? {id, ...Object.fromEntries(entries)} : null
}

/**
 * Blanks around these come off before sending; other texts go as typed. The comparison comes
 * earlier, so ' brumal' for a stored 'brumal' still counts as a change.
 */
const trimmedNames = new Set(['iptvPlaylistUrl', 'channelLogosUrl', 'epgUrl', 'panelUsername'])

type AccessValues = Pick<CompanyValues, (typeof accessNames)[number]>

/**
 * A key that is absent stays absent, while one that holds false or null is kept.
 */
export const pickAccess = (values: Partial<CompanyValues>): Partial<AccessValues> =>
  Object.fromEntries(accessNames.flatMap(name => (name in values ? [[name, values[name]]] : [])))

/** What was changed of the access; null when nothing was. */
export function pickAccessChange(before: CompanyValues, values: CompanyValues): Partial<AccessValues> | null {
  const change = pickChanges(pickAccess(before), pickAccess(values))
  return Object.keys(change).length > 0 ? change : null
}

/** The lists apply to one mode only. */
export function buildAuthConfig(
  clientKey: string,
  values: Pick<CompanyValues, (typeof accessNames)[number]>,
) {
  // An unknown mode would go out as login, so pickAccessChange should first tell whether there is
  // anything to send. With login and whitelistEnabled true, both lists go out as false.
  const authMode = values.authMode ?? 'login'
  const hasLists = authMode === 'whitelist'
  return {
    clientKey,
    authMode,
    whitelistEnabled: hasLists && values.whitelistEnabled,
    blacklistEnabled: hasLists && values.blacklistEnabled,
  }
}
