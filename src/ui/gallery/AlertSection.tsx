/*
 * Draws a row of buttons that each start one example: a plain message, a question, a choice of
 * several, two alerts in a row, or a window with a question of its own. What is chosen in an alert
 * comes back through the `onPress` of its button, lands in `answer` and is shown below the row.
 */
import {useState} from 'react'
import {Modal, Text, View} from 'react-native'
import {appAlert} from '../appAlert'
import {TvButton} from '../TvButton'
import {galleryStyles} from './galleryStyles'

export function AlertSection() {
  // Holds the last choice that was reported. Plain messages and the "Cancelar" of "Varias
  // opciones" have no handler here, so after them the earlier answer stays on screen.
  const [answer, setAnswer] = useState('')
  // Set back to false only by the modal's close request, such as Android's back button; the button
  // inside the window asks its question and leaves the window open.
  const [isSectionOpen, setIsSectionOpen] = useState(false)

  // Shared by the row and by the window, so the same question can be compared on the bare page and
  // above an open modal.
  const askToDelete = () =>
    appAlert('Eliminar pantalla', '¿Quitar «Sala» de tu cuenta? El televisor pedirá un nuevo acceso.', [
      {text: 'Cancelar', style: 'cancel', onPress: () => setAnswer('Cancelar')},
      {text: 'Eliminar', style: 'destructive', onPress: () => setAnswer('Eliminar')},
    ])
  // The labels serve as React keys too, so two examples must not have the same one.
  const examples: [label: string, show: () => void][] = [
    ['Mensaje', () => appAlert('Listo', 'Los cambios se guardaron.')],
    ['Sin título', () => appAlert('', '')],
    ['Confirmación', askToDelete],
    [
      'Varias opciones',
      () =>
        appAlert('Calidad', 'Elige cómo se reproduce este canal.', [
          {text: 'Automática', onPress: () => setAnswer('Automática')},
          {text: 'Alta', onPress: () => setAnswer('Alta')},
          {text: 'Ahorro de datos', onPress: () => setAnswer('Ahorro de datos')},
          {text: 'Cancelar', style: 'cancel'},
        ]),
    ],
    [
      'Dos seguidas',
      () => {
        // Both calls happen within one press, the second without waiting for an answer to the
        // first.
        appAlert('Primera', 'Después viene otra.')
        appAlert('Segunda', 'Esta es la última.')
      },
    ],
    ['Sobre una ventana', () => setIsSectionOpen(true)],
  ]

  return (
    <View style={galleryStyles.section}>
      <Text style={galleryStyles.heading}>Avisos</Text>
      <View style={galleryStyles.line}>
        {examples.map(([label, show]) => (
          <TvButton key={label} onPress={show} accessibilityLabel={label} style={galleryStyles.tile}>
            <Text style={galleryStyles.tileText}>{label}</Text>
          </TvButton>
        ))}
      </View>
      {!!answer && <Text style={galleryStyles.tileText}>Respuesta: {answer}</Text>}
      <Modal visible={isSectionOpen} transparent onRequestClose={() => setIsSectionOpen(false)}>
        <View style={{flex: 1, justifyContent: 'center', padding: 32, backgroundColor: '#0b0d12'}}>
          <Text style={galleryStyles.heading}>Una ventana abierta</Text>
          <TvButton onPress={askToDelete} hasTVPreferredFocus style={[galleryStyles.tile, {marginTop: 16}]}>
            <Text style={galleryStyles.tileText}>Preguntar</Text>
          </TvButton>
        </View>
      </Modal>
    </View>
  )
}
