/*
 * Holds the rules of the company's profile form: its fields, how a record becomes a form, how
 * changes become what is sent, and what stops a save. `emptyProfile` is the base of it, since the
 * form's type and the mapping are both derived from its keys. A form is meant to pass
 * `findRefusal` first, as `toProfileInput` checks nothing itself. The lists at the end describe
 * the inputs and their order on the page.
 */
import {foldWord} from '../../config/foldText'
import type {FormField} from '../../ui/form/formField.types'
import type {Client, CompanyProfile} from '../companyOperations'

/**
 * A field has to be listed here to reach the form, because `mapClientToForm` copies these keys and
 * no others. The value is what a missing one becomes, so it also sets the type.
 */
export const emptyProfile = () => ({
  name: '',
  legalName: '',
  taxId: '',
  fiscalAddress: '',
  legalRepresentation: '',
  specialTaxpayer: false,
  contactName: '',
  contactEmail: '',
  contactPhone: '',
  address: '',
  country: '',
  city: '',
  branchName: '',
  branchAddress: '',
  branchState: '',
  branchCity: '',
  branchPhone: '',
  panelUsername: '',
  panelPrincipalName: '',
  panelUserEmail: '',
  panelUserPhone: '',
  panelPassword: '',
  panelPasswordConfirm: '',
})

/** The company's own record as its administrator edits it. */
export type CompanyProfileForm = ReturnType<typeof emptyProfile>

/** Without the password: nobody ever reads it. */
export function mapClientToForm(client: Partial<Client> | null | undefined): CompanyProfileForm {
  // `??` replaces only null and undefined: a null city becomes an empty text, while a
  // `specialTaxpayer` of false stays false.
  const known = Object.entries(emptyProfile()).map(([name, empty]) => [
    name,
    client?.[name as keyof CompanyProfile] ?? empty,
  ])
  // The two passwords come after the spread, so they are blank even if the record carried one.
  return {...Object.fromEntries(known), panelPassword: '', panelPasswordConfirm: ''}
}

/** What is saved of the changed fields. An empty text clears what was there. */
export function toProfileInput({
  panelPassword,
  panelPasswordConfirm,
  ...changed
}: Partial<CompanyProfileForm>) {
  // Values that aren't texts, such as the switch, pass as they are. The user name is folded, so «
  // Nubera » becomes «nubera». Other texts are trimmed, and one that is then empty becomes null: «
  // Calle 1 » gives «Calle 1» and a single blank gives null.
  const profile = Object.entries(changed).map(([name, value]) => [
    name,
    typeof value !== 'string' ? value : name === 'panelUsername' ? foldWord(value) : value.trim() || null,
  ])
  // The password is added as typed, blanks included, and only if there is one. The confirmation
  // was taken out of `changed` above and isn't sent.
  return {
    ...(Object.fromEntries(profile) as CompanyProfile),
    ...(panelPassword && {panelPassword}),
  }
}

/** The first thing that keeps the form from being saved, as title and text. */
export function findRefusal(form: CompanyProfileForm): [title: string, text: string] | null {
  const {panelPassword, panelPasswordConfirm} = form
  // A confirmation alone counts as an attempt to change the password, and is then refused as too
  // short. With both empty the password is left alone and only the user name is checked.
  if (panelPassword || panelPasswordConfirm) {
    // The length is that of the untrimmed text, so eight blanks pass. It comes before the
    // comparison: seven characters with another confirmation are reported as too short, not as
    // different.
    if (panelPassword.length < 8)
      return ['Clave corta', 'La clave del panel debe tener al menos 8 caracteres.']
    if (panelPassword !== panelPasswordConfirm)
      return ['No coincide', 'La confirmación de la clave debe ser igual a la nueva clave.']
  }
  // Looked at last, so a form with a bad password and no user name is told about the password
  // first.
  return form.panelUsername.trim() ? null : ['Usuario requerido', 'Indique el usuario del panel.']
}

type Fields = readonly FormField<CompanyProfileForm>[]

/**
 * Narrower than the whole profile, so that the contact fields also fit a form that has just these
 * three values.
 */
type Contact = Pick<CompanyProfileForm, 'contactName' | 'contactEmail' | 'contactPhone'>

export const contactFields: readonly FormField<Contact>[] = [
  {name: 'contactName', label: 'Persona de contacto', placeholder: 'Nombre del responsable'},
  {
    name: 'contactEmail',
    label: 'Correo electrónico',
    placeholder: 'contacto@empresa.com',
    keyboard: 'email-address',
    capitals: 'none',
  },
  {name: 'contactPhone', label: 'Teléfono', placeholder: '+58 …', keyboard: 'phone-pad'},
]

/**
 * Each group becomes a card, in this order. The page uses the title as the React key, so no two
 * groups may share one.
 */
export const profileGroups: readonly {title: string; help?: string; fields: Fields}[] = [
  {
    title: 'Datos de la empresa',
    help: 'Nombre comercial y datos legales visibles en documentación y panel.',
    fields: [
      {name: 'name', label: 'Nombre comercial', placeholder: 'Nombre de la empresa'},
      {name: 'legalName', label: 'Razón social', placeholder: 'Razón social registrada'},
      {
        name: 'taxId',
        label: 'RIF / identificación fiscal',
        placeholder: 'Ej. J-12345678-9',
        capitals: 'characters',
      },
    ],
  },
  {
    title: 'Datos fiscales',
    fields: [
      {
        name: 'fiscalAddress',
        kind: 'longText',
        label: 'Dirección fiscal',
        placeholder: 'Domicilio fiscal',
      },
      {
        name: 'legalRepresentation',
        kind: 'longText',
        label: 'Representación legal',
        placeholder: 'Representante legal o acta constitutiva',
      },
      {name: 'specialTaxpayer', kind: 'switch', label: 'Contribuyente especial'},
    ],
  },
  {
    title: 'Contacto',
    fields: contactFields,
  },
  {
    title: 'Ubicación de la sede',
    fields: [
      {name: 'address', kind: 'longText', label: 'Dirección'},
      {name: 'country', label: 'País', isHalf: true},
      {name: 'city', label: 'Ciudad', isHalf: true},
    ],
  },
  {
    title: 'Sucursal',
    help: 'Opcional. Datos de una sucursal o punto de atención.',
    fields: [
      {name: 'branchName', label: 'Nombre de sucursal'},
      {name: 'branchAddress', kind: 'longText', label: 'Dirección de sucursal'},
      {name: 'branchState', label: 'Estado / provincia', isHalf: true},
      {name: 'branchCity', label: 'Ciudad', isHalf: true},
      {name: 'branchPhone', label: 'Teléfono sucursal', keyboard: 'phone-pad'},
    ],
  },
]

export const accountFields: Fields = [
  {name: 'panelUsername', label: 'Usuario del panel', placeholder: 'usuario_empresa', capitals: 'none'},
  {name: 'panelPrincipalName', label: 'Nombre del administrador'},
  {
    name: 'panelUserEmail',
    label: 'Correo del administrador',
    keyboard: 'email-address',
    capitals: 'none',
  },
  {name: 'panelUserPhone', label: 'Teléfono del administrador', keyboard: 'phone-pad'},
]

/**
 * Kept apart from the account's fields because the page puts them under a heading of their own.
 * The minimum in the placeholder has to match the check in `findRefusal`.
 */
export const passwordFields: Fields = [
  {name: 'panelPassword', kind: 'password', label: 'Nueva clave', placeholder: 'Mínimo 8 caracteres'},
  {
    name: 'panelPasswordConfirm',
    kind: 'password',
    label: 'Confirmar clave',
    placeholder: 'Repita la nueva clave',
  },
]
