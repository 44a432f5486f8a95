/*
 * Describes the registration of a company: its starting values, its sections on screen, the rules
 * it must pass and the input it becomes. Shared groups are widened to this larger form and stand
 * beside groups found only here. validateNewCompanyForm reports the first broken rule and finds
 * the field's label through the sections, so rules and sections are tied by their keys.
 * buildNewClient then shapes the input and does no checking, so validation has to come first.
 */
import type {NewClient} from '../api/companies'
import type {CompanyValues, FieldGroup} from './companyForm.types'
import {
  accessFields,
  brandGroup,
  companyGroup,
  contactGroup,
  geofencingField,
  iptvGroup,
  locationGroup,
  markRequired,
  moduleGroup,
  normalizeListFormat,
} from './companyGroups'

export type ClientRecordPlatform = {id: string; name: string; apiBaseUrl: string}

/**
 * Adds what only a registration asks for; the editor's form has none of these fields.
 */
export type NewCompanyFormValues = CompanyValues & {
  fiscalAddress: string
  legalRepresentation: string
  specialTaxpayer: boolean
  branchName: string
  branchAddress: string
  branchState: string
  branchCity: string
  branchPhone: string
  /** These two are for the operator's eyes: no operation takes them. */
  clientRecordsStorage: 'local' | 'api'
  clientRecordPlatforms: ClientRecordPlatform[]
}

/**
 * Gives each named text field ''. The cast on the defaults below hides a forgotten name from the
 * type checker, so a new text field has to be added here by hand or it starts as undefined.
 */
const emptyTexts = Object.fromEntries(
  (
    'name legalName taxId fiscalAddress legalRepresentation contactName contactEmail contactPhone address country ' +
    'city branchName branchAddress branchState branchCity branchPhone mensaje logoUrl note iptvPlaylistUrl ' +
    'channelLogosUrl epgUrl panelPrincipalName panelUserEmail panelUserPhone panelUsername panelPassword ' +
    'panelPasswordRepeat'
  )
    .split(' ')
    .map(name => [name, '']),
)

/**
 * Unlike the editor, which starts with an unknown mode, a registration starts with login, and with
 * the four modules on.
 */
export const NEW_COMPANY_FORM_DEFAULTS = {
  ...emptyTexts,
  tema: 'default',
  specialTaxpayer: false,
  authMode: 'login',
  whitelistEnabled: false,
  blacklistEnabled: false,
  geofencingIpActivo: false,
  permitirTvEnVivo: true,
  permitirRadio: true,
  permitirSeries: true,
  permitirPeliculas: true,
  clientRecordsStorage: 'local',
  clientRecordPlatforms: [],
  iptvListFormat: 'm3u',
} as unknown as NewCompanyFormValues

type Group = FieldGroup<NewCompanyFormValues>
type Section = {key: string; label: string; groups: readonly Group[]}

/** A group of the fields that every company form has, in the wider form. */
const widen = (group: FieldGroup<CompanyValues>) => group as unknown as Group

/**
 * The keys must match the sections named in the rules, or a refused field is reported without its
 * label. Marking a field as required here doesn't make the form refuse it: that takes an entry in
 * the rules too.
 */
export const NEW_COMPANY_SECTIONS: readonly Section[] = [
  {
    key: 'empresa',
    label: 'Nombre y RIF',
    groups: [widen(markRequired(companyGroup, 'name', 'legalName', 'taxId'))],
  },
  {
    key: 'fiscal',
    label: 'Datos fiscales',
    groups: [
      {
        heading: 'Datos fiscales',
        fields: [
          {
            name: 'fiscalAddress',
            kind: 'longText',
            label: 'Dirección fiscal',
            placeholder: 'Domicilio fiscal completo',
            isRequired: true,
          },
          {
            name: 'legalRepresentation',
            kind: 'longText',
            label: 'Representación legal o acta constitutiva',
            placeholder: 'Nombre del representante, notaría, número de acta…',
            isRequired: true,
          },
          {name: 'specialTaxpayer', kind: 'switch', label: 'Contribuyente especial'},
        ],
      },
    ],
  },
  {
    key: 'contacto',
    label: 'Contacto',
    groups: [widen(markRequired(contactGroup, 'contactName', 'contactEmail', 'contactPhone'))],
  },
  {key: 'ubicacion', label: 'Ubicación sede', groups: [widen(markRequired(locationGroup, 'address'))]},
  {
    key: 'sucursal',
    label: 'Sucursal',
    groups: [
      {
        heading: 'Sucursal',
        hint: 'Opcional si aplica una sucursal distinta de la sede.',
        fields: [
          {name: 'branchName', label: 'Nombre de la sucursal', placeholder: 'Nombre sucursal'},
          {name: 'branchAddress', label: 'Dirección', placeholder: 'Dirección sucursal'},
          {name: 'branchState', label: 'Estado', placeholder: 'Estado', isHalf: true},
          {name: 'branchCity', label: 'Ciudad', placeholder: 'Ciudad', isHalf: true},
          {
            name: 'branchPhone',
            label: 'Teléfono sucursal',
            placeholder: 'Teléfono',
            keyboard: 'phone-pad',
          },
        ],
      },
    ],
  },
  {key: 'marca', label: 'Marca en la app', groups: [widen(brandGroup)]},
  {
    key: 'modulos',
    label: 'Módulos y seguridad',
    groups: [
      widen({
        heading: 'Módulos y seguridad',
        hint: 'Seleccione cómo entran los usuarios de esta empresa: libre, por login o validando IP (whitelist/blacklist).',
        fields: [...accessFields, geofencingField],
      }),
      widen({
        ...moduleGroup,
        hint: 'Desactive un módulo para que los usuarios de esta empresa no lo vean en el inicio (TV en vivo, radio, series o películas). La URL de la lista M3U / Xtream se indica en la sección «Lista IPTV / EPG».',
      }),
    ],
  },
  {
    key: 'api_almacenamiento',
    label: 'API / almacenamiento local',
    groups: [
      {
        heading: 'API para conexión con plataforma o almacenamiento local',
        hint: 'Elija si los registros de clientes se guardan solo en tovix (local) o si también se sincronizan por API/CRM. Tras crear la empresa, configure token, webhooks y URLs en Lista de empresas → Editar → API / CRM (o Developer → API).',
        fields: [
          {
            name: 'clientRecordsStorage',
            kind: 'chips',
            label: 'Modo de almacenamiento',
            isRequired: true,
            options: [
              {value: 'local', label: 'Almacenamiento local'},
              {value: 'api', label: 'API / plataformas'},
            ],
          },
        ],
      },
    ],
  },
  {
    key: 'iptv',
    label: 'Lista IPTV / EPG',
    groups: [
      widen({
        ...iptvGroup,
        hint: 'URL de la playlist por empresa (M3U estándar, M3U simple o API Xtream). Tras registrar, puede editar la empresa y usar «Sincronizar canales» para importar al tema.',
      }),
    ],
  },
  {
    key: 'usuario_panel',
    label: 'Usuario del panel',
    groups: [
      {
        heading: 'Usuario administrador del panel',
        hint: 'Con este usuario y contraseña la empresa entrará en /panel.',
        fields: [
          {name: 'panelPrincipalName', label: 'Nombre del usuario principal', placeholder: 'Nombre completo'},
          {
            name: 'panelUserEmail',
            label: 'Correo del usuario',
            placeholder: 'admin@empresa.com',
            keyboard: 'email-address',
            capitals: 'none',
          },
          {
            name: 'panelUserPhone',
            label: 'Teléfono del usuario',
            placeholder: 'Móvil o fijo',
            keyboard: 'phone-pad',
          },
          {
            name: 'panelUsername',
            label: 'Usuario (login /panel)',
            placeholder: 'Solo letras, números o guion bajo',
            capitals: 'none',
            isRequired: true,
          },
          {
            name: 'panelPassword',
            kind: 'password',
            label: 'Contraseña',
            placeholder: 'Mínimo 8 caracteres',
            isRequired: true,
          },
          {
            name: 'panelPasswordRepeat',
            kind: 'password',
            label: 'Repetir contraseña',
            placeholder: 'Igual que la anterior',
            isRequired: true,
          },
        ],
      },
    ],
  },
]

/**
 * A test receives the field's text already trimmed, and the whole form for rules that need another
 * field or the text as typed.
 */
type Rule = [
  section: string,
  field: keyof NewCompanyFormValues,
  message: string,
  /** Without it the field must not be empty. */
  isBroken?: (text: string, form: NewCompanyFormValues) => boolean,
]

/**
 * The first broken rule wins, so the order follows the sections, and a field's check for emptiness
 * stands before the one for its format. An empty email is thus reported as missing, and 'c@nube'
 * as malformed for want of a dot. In the username \w covers plain letters, digits and underscore:
 * 'nu.be-1' passes, 'ñu' doesn't. The password rules read the form instead of the trimmed text,
 * because blanks count there.
 */
const rules: readonly Rule[] = [
  ['empresa', 'name', 'Indique el nombre comercial.'],
  ['empresa', 'legalName', 'Indique la razón social.'],
  ['empresa', 'taxId', 'Indique el RIF.'],
  ['fiscal', 'fiscalAddress', 'Indique la dirección fiscal.'],
  ['fiscal', 'legalRepresentation', 'Indique la representación legal o acta constitutiva.'],
  ['contacto', 'contactName', 'Indique la persona de contacto.'],
  ['contacto', 'contactEmail', 'Indique el correo de contacto.'],
  [
    'contacto',
    'contactEmail',
    'El correo de contacto no tiene un formato válido.',
    text => !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text),
  ],
  ['contacto', 'contactPhone', 'Indique el teléfono de contacto.'],
  ['ubicacion', 'address', 'Indique la dirección de la sede.'],
  ['usuario_panel', 'panelUsername', 'Indique el usuario para el panel (/panel).'],
  [
    'usuario_panel',
    'panelUsername',
    'El usuario del panel solo puede contener letras, números, punto, guion o guion bajo.',
    text => !/^[\w.-]+$/.test(text),
  ],
  [
    'usuario_panel',
    'panelPassword',
    'La contraseña del panel debe tener al menos 8 caracteres.',
    (_, {panelPassword}) => panelPassword.length < 8,
  ],
  [
    'usuario_panel',
    'panelPasswordRepeat',
    'Las contraseñas del panel no coinciden.',
    (_, form) => form.panelPassword !== form.panelPasswordRepeat,
  ],
]

/**
 * The label is optional because the lookup among the sections may find no field.
 */
type FormCheck = {ok: true} | {ok: false; section: string; message: string; label?: string}

/** The first thing that a registration would refuse: its section, and the label of its field. */
export function validateNewCompanyForm(form: NewCompanyFormValues): FormCheck {
  // Rules without a test of their own get the default, which calls an empty text broken. A name of
  // ' ' is trimmed to '' and so breaks the very first rule. Trimming here matches buildNewClient,
  // so what was checked is what goes out.
  const broken = rules.find(([, name, , isBroken = text => !text]) =>
    isBroken(String(form[name] ?? '').trim(), form),
  )
  if (!broken) return {ok: true}
  const [section, name, message] = broken
  // An unknown section gives no groups, so the refusal still carries its message and merely lacks
  // a label.
  const groups = NEW_COMPANY_SECTIONS.find(({key}) => key === section)?.groups ?? []
  const field = groups.flatMap(({fields}) => fields).find(field => field.name === name)
  return {ok: false, section, message, label: field?.label}
}

/** Without any module the company's viewers would see an empty home: live TV stays. */
export function buildNewClient(form: NewCompanyFormValues): NewClient {
  // Takes out what the new client must not carry: the access mode with its lists, which is saved
  // by a call of its own, the repeated password, and the two values that no operation takes.
  // Everything else is sent, so a new field in the form goes out unless it is named here.
  const {
    authMode,
    whitelistEnabled,
    blacklistEnabled,
    panelPasswordRepeat,
    clientRecordsStorage,
    clientRecordPlatforms,
    ...sent
  } = form
  // A blank text becomes null: ' Nube ' goes out as 'Nube', a message of ' ' as null. The password
  // keeps its blanks, since trimming would store another one than was typed and checked. Switches
  // pass through as they are.
  const trimmed = Object.fromEntries(
    Object.entries(sent).map(([name, value]) => [
      name,
      typeof value === 'string' && name !== 'panelPassword' ? value.trim() || null : value,
    ]),
  )
  const hasModule =
    form.permitirTvEnVivo || form.permitirRadio || form.permitirSeries || form.permitirPeliculas
  // The named keys come after the spread because they replace trimmed values: a blank theme would
  // be null there, and becomes 'default'. With all four modules off, hasModule is false and live
  // TV goes out as true; with radio alone on, hasModule is true and live TV stays off.
  return {
    ...(trimmed as unknown as NewClient),
    tema: form.tema.trim() || 'default',
    iptvListFormat: normalizeListFormat(form.iptvListFormat),
    permitirTvEnVivo: form.permitirTvEnVivo || !hasModule,
  }
}
