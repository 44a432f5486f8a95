/*
 * Shows a form that is split into sections, all of which edit one customer held in state. The menu
 * picks the open section, its field table is drawn as rows, and each change is merged into the
 * values. Saving checks the open section's fields and either turns the error display on or
 * confirms with an alert; nothing is stored.
 */
import {useState} from 'react'
import {Text, View} from 'react-native'
import {AppPrimaryButton} from '../AppPrimaryButton'
import {appAlert} from '../appAlert'
import {FormMenu} from '../console/FormMenu'
import {FormRows} from '../form/FormRows'
import type {FormField} from '../form/formField.types'
import {listFormErrors} from '../form/listFormErrors'
import {SectionCard} from '../SectionCard'
import {galleryStyles} from './galleryStyles'

/**
 * Number, date and time fields hold the typed text, so they are strings here; the slider's
 * `corner` is a real number and the switch's `isActive` a real boolean.
 */
type Customer = {
  name: string
  country: string
  city: string
  note: string
  password: string
  screens: string
  from: string
  at: string
  isActive: boolean
  plan: string
  corner: number
  color: string
  photo: string
  key: string
}

/**
 * The 12 screens are outside the 1 to 9 that the table allows, so saving "Acceso" is refused at
 * first with "Escriba un número de 1 a 9."
 */
const customer: Customer = {
  name: '',
  country: 'Venezuela',
  city: 'Mérida',
  note: '',
  password: '',
  screens: '12',
  from: '',
  at: '',
  isActive: true,
  plan: 'home',
  corner: 10,
  color: '#0B3D91',
  photo: '',
  key: 'brumal-0042',
}

/**
 * Each `name` must be a key of `Customer`, which the type checks. The table stays outside the
 * component because it depends on no state: whatever varies, such as a hint or whether a field is
 * shown, is a function of the values.
 */
const sections: {key: string; label: string; fields: FormField<Customer>[]}[] = [
  {
    key: 'person',
    label: 'Datos',
    fields: [
      {name: 'key', kind: 'value', label: 'Clave interna'},
      {name: 'name', label: 'Nombre', isRequired: true, placeholder: 'Nombre completo'},
      {name: 'country', label: 'País', isHalf: true},
      {name: 'city', label: 'Ciudad', isHalf: true},
      {name: 'note', kind: 'longText', label: 'Nota', hint: values => `${values.note.length} de 300`},
    ],
  },
  {
    key: 'access',
    label: 'Acceso',
    fields: [
      {name: 'isActive', kind: 'switch', label: 'Puede entrar'},
      {name: 'password', kind: 'password', label: 'Contraseña', isShown: values => values.isActive},
      {name: 'screens', kind: 'number', label: 'Pantallas', min: 1, max: 9, hint: 'De 1 a 9.'},
      {name: 'from', kind: 'date', label: 'Desde', isHalf: true},
      {name: 'at', kind: 'time', label: 'Hora', isHalf: true},
      {
        name: 'plan',
        kind: 'chips',
        label: 'Plan',
        options: [
          {value: 'home', label: 'Hogar', icon: 'home-outline'},
          {value: 'office', label: 'Oficina', icon: 'briefcase-outline'},
          {value: 'hotel', label: 'Hotel'},
        ],
      },
    ],
  },
  {
    key: 'look',
    label: 'Aspecto',
    fields: [
      {name: 'color', kind: 'color', label: 'Color principal', hint: 'El de los botones.'},
      {
        name: 'corner',
        kind: 'slider',
        label: 'Redondez de las esquinas',
        max: 32,
        unit: 'px',
        // Reads the colour field of the same section, so a new main colour reaches the slider with
        // the next render.
        accent: values => values.color,
      },
      {name: 'photo', kind: 'image', label: 'Logo'},
    ],
  },
]

export function FormSection() {
  // All sections share this one object, so what was typed in one is kept while another is open.
  // Changes make a new object and leave the `customer` constant as it is.
  const [values, setValues] = useState(customer)
  const [open, setOpen] = useState('person')
  // Belongs to the whole form and not to a section: after a refused save it stays true when
  // another section is opened, until a save goes through.
  const [showErrors, setShowErrors] = useState(false)
  // The `!` holds as long as `open` is one of the keys above; any other value would make the
  // destructuring throw.
  const {fields} = sections.find(({key}) => key === open)!

  const save = () => {
    // The first error is enough to refuse. Hidden fields don't count, so the password is left out
    // of the check while `isActive` is false.
    const [error] = listFormErrors(fields, values)
    setShowErrors(Boolean(error))
    if (!error) appAlert('Listo', 'Los cambios se guardaron.')
  }

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Formularios</Text>
      <View style={galleryStyles.paper}>
        <SectionCard title="Cliente">
          <FormMenu label="Cliente" {...{sections, open}} onOpen={setOpen}>
            <FormRows
              {...{fields, values, showErrors}}
              onChange={change => setValues({...values, ...change})}
            />
            <AppPrimaryButton title="Guardar" onPress={save} />
          </FormMenu>
        </SectionCard>
      </View>
    </View>
  )
}
