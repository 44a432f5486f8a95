/*
 * Lays out the panel's basic controls on one sheet of paper: labels, text fields, switches,
 * sliders and buttons, in their normal and disabled forms. Three pieces of local state tie some of
 * them together, so that moving one control visibly changes another. Nothing is saved, and the
 * buttons have either an empty handler or none.
 */
import {useState} from 'react'
import {Text, View} from 'react-native'
import {AppPrimaryButton} from '../AppPrimaryButton'
import {AppSwitchRow} from '../AppSwitchRow'
import {AppTextInput} from '../AppTextInput'
import {BasicSwitchRow} from '../BasicSwitchRow'
import {BasicTextInput} from '../BasicTextInput'
import {CustomButton} from '../CustomButton'
import {FieldLabel} from '../FieldLabel'
import {SectionCard} from '../SectionCard'
import {VolumeStyleSlider} from '../VolumeStyleSlider'
import {galleryStyles} from './galleryStyles'

export function PanelKitSection() {
  // One value drives both switches in opposite directions: the logo's shows it as it is, the
  // hour's shows it negated. Turning the hour on passes true, which is stored as false and turns
  // the logo off.
  const [isOn, setIsOn] = useState(true)
  // Shared by the label and both sliders. The second slider is disabled and has no handler, so it
  // just follows the first. The start of 120 lies within 24 to 400 and on a step: 24 + 48 × 2.
  const [size, setSize] = useState(120)
  // Bound to the company's name alone. The message and the frameless field get neither a value nor
  // a handler, so what is typed there doesn't reach this component.
  const [name, setName] = useState('')

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Panel</Text>
      <View style={galleryStyles.paper}>
        <SectionCard
          title="Datos de la empresa"
          description="Así la ven sus clientes en la aplicación."
          help="El nombre aparece en la pantalla de inicio y en el acceso."
        >
          <FieldLabel text="Nombre" required />
          <AppTextInput value={name} onChangeText={setName} placeholder="Nombre de la empresa" />
          <View style={{height: 16}} />
          <FieldLabel text="Mensaje" />
          <AppTextInput multiline placeholder="Mensaje de bienvenida" />
          <View style={{height: 16}} />
          <AppSwitchRow label="Mostrar el logo" value={isOn} onValueChange={setIsOn} />
          <BasicSwitchRow
            label="Mostrar la hora"
            value={!isOn}
            onValueChange={value => setIsOn(!value)}
            containerStyle={{flexDirection: 'row', justifyContent: 'space-between', paddingVertical: 8}}
          />
          <FieldLabel text={`Tamaño del logo: ${size}`} />
          <VolumeStyleSlider value={size} onValueChange={setSize} min={24} max={400} step={2} />
          <VolumeStyleSlider value={size} min={24} max={400} disabled />
          <BasicTextInput placeholder="Un campo sin marco" />
          <AppPrimaryButton title="Guardar" onPress={() => {}} />
          <AppPrimaryButton title="Guardar" disabled />
          <AppPrimaryButton title="…" disabled />
        </SectionCard>
        <SectionCard title="Acciones">
          <View style={galleryStyles.line}>
            <CustomButton title="Editar" />
            <CustomButton title="Activar" variant="green" />
            <CustomButton title="Vista previa" variant="purple" />
            <CustomButton title="Eliminar" variant="danger" />
            <CustomButton title="Sin permiso" disabled />
          </View>
        </SectionCard>
      </View>
    </View>
  )
}
