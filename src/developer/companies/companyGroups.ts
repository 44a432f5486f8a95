/*
 * Holds the groups of fields that the registration and the editor share, so that a label or a rule
 * of display is written once. Each form spreads or wraps a group to add its own hint, and the
 * registration marks fields as required on copies, which leaves the shared objects unchanged.
 * Besides their texts, some fields carry small functions that tie their value to others.
 */
import {contactFields} from '../../panel/profile/companyProfile'
import type {FormField} from '../../ui/form/formField.types'
import type {CompanyValues, FieldGroup} from './companyForm.types'

type Field = FormField<CompanyValues>
type Group = FieldGroup<CompanyValues>

/** The registration asks for these; the editor takes a company as it is. */
export const markRequired = (group: Group, ...names: (keyof CompanyValues)[]): Group => ({
  ...group,
  fields: group.fields.map(field => (names.includes(field.name) ? {...field, isRequired: true} : field)),
})

/**
 * Nothing is marked as required here, because the editor uses the group as it stands.
 */
export const companyGroup: Group = {
  heading: 'Nombre comercial y RIF',
  fields: [
    {
      name: 'name',
      label: 'Nombre comercial (nombre de la empresa)',
      placeholder: 'Nombre visible en la app',
    },
    {name: 'legalName', label: 'Razón social', placeholder: 'Razón social registrada'},
    {name: 'taxId', label: 'RIF', placeholder: 'Ej. J-12345678-9', capitals: 'characters'},
  ],
}

/**
 * The fields come from the panel's company profile, so a change made there reaches both of these
 * forms too.
 */
export const contactGroup: Group = {heading: 'Contacto', fields: contactFields}

export const locationGroup: Group = {
  heading: 'Ubicación de la sede',
  fields: [
    {
      name: 'address',
      kind: 'longText',
      label: 'Dirección de la empresa',
      placeholder: 'Dirección operativa / sede principal',
    },
    {name: 'country', label: 'País', placeholder: 'País', isHalf: true},
    {name: 'city', label: 'Ciudad', placeholder: 'Ciudad', isHalf: true},
  ],
}

export const brandGroup: Group = {
  heading: 'Marca en la app',
  fields: [
    {name: 'tema', label: 'Tema (identificador)', placeholder: 'default, premium, …'},
    {
      name: 'mensaje',
      kind: 'longText',
      label: 'Mensaje de bienvenida',
      placeholder: 'Texto visible para usuarios',
    },
    {name: 'logoUrl', label: 'URL del logo', placeholder: 'https://…', capitals: 'none'},
  ],
}

/**
 * Hides both list switches in the other modes, and also while the mode is still null.
 */
const isWhitelist = ({authMode}: CompanyValues) => authMode === 'whitelist'

export const accessFields: readonly Field[] = [
  {
    name: 'authMode',
    kind: 'chips',
    label: 'Modo de acceso',
    options: [
      {value: 'open', label: 'Libre'},
      {value: 'login', label: 'Login'},
      {value: 'whitelist', label: 'IP / Whitelist'},
    ],
    // Choosing a mode brings the lists along. From whitelist with both on, login switches both
    // off; going back switches the whitelist on and leaves the blacklist off. Whitelist mode
    // therefore doesn't start without a list.
    alsoSets: mode =>
      mode === 'whitelist' ? {whitelistEnabled: true} : {whitelistEnabled: false, blacklistEnabled: false},
  },
  {name: 'whitelistEnabled', kind: 'switch', label: 'Whitelist activa', isShown: isWhitelist},
  {name: 'blacklistEnabled', kind: 'switch', label: 'Blacklist activa', isShown: isWhitelist},
]

export const geofencingField: Field = {
  name: 'geofencingIpActivo',
  kind: 'switch',
  label: 'Geofencing IP TV',
}

/**
 * The link names its modules one by one. A new module has to be added there as well as to the
 * fields, and to the check for an empty home in buildNewClient.
 */
export const moduleGroup: Group = {
  heading: 'Módulos visibles en la app',
  link: {
    label: 'Mostrar todos los módulos',
    sets: {permitirTvEnVivo: true, permitirRadio: true, permitirSeries: true, permitirPeliculas: true},
  },
  fields: [
    {name: 'permitirTvEnVivo', kind: 'switch', label: 'TV en vivo'},
    {name: 'permitirRadio', kind: 'switch', label: 'Radio'},
    {name: 'permitirSeries', kind: 'switch', label: 'Series'},
    {name: 'permitirPeliculas', kind: 'switch', label: 'Películas'},
    {
      name: 'note',
      kind: 'longText',
      label: 'Nota interna',
      placeholder: 'Notas solo para administración (no visibles en la app)',
    },
  ],
}

export const iptvGroup: Group = {
  heading: 'Lista IPTV y EPG',
  fields: [
    {
      name: 'iptvPlaylistUrl',
      label: 'URL de la lista (M3U o Xtream)',
      placeholder: 'https://…/lista.m3u o player_api.php?username=…&password=…',
      capitals: 'none',
    },
    {
      name: 'channelLogosUrl',
      label: 'URL de logos de canales (opcional)',
      placeholder: 'https://…/get.php?…&type=m3u_plus (iconos)',
      capitals: 'none',
    },
    {
      name: 'epgUrl',
      label: 'URL del EPG / guía XMLTV (opcional)',
      placeholder: 'https://…/xmltv.php?username=…&password=…',
      capitals: 'none',
    },
    {
      name: 'iptvListFormat',
      kind: 'chips',
      label: 'Formato de la lista',
      // A company without a format reads as '' and is shown as M3U. The value itself stays '', so
      // merely opening the editor makes no change to send.
      read: ({iptvListFormat}) => iptvListFormat || 'm3u',
      options: [
        {value: 'm3u', label: 'M3U'},
        {value: 'xspf', label: 'XSPF'},
        {value: 'simple', label: 'Simple'},
        {value: 'xtream', label: 'Xtream'},
      ],
    },
  ],
}

/**
 * The match is exact: '' and 'Xtream' with a capital both become 'm3u'.
 */
export const normalizeListFormat = (format: string): string =>
  ['simple', 'xtream', 'xspf'].includes(format) ? format : 'm3u'
