/*
 * Edits the wait before the stream is tried again, using a form of one field whose text lives in
 * the look store and is saved with the rest.
 */
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'

const fields: FormField<{seconds: string}>[] = [
  {name: 'seconds', kind: 'number', label: 'Segundos antes de reintentar el stream', placeholder: '30'},
]

/**
 * The value stays a string, so the field can be empty while someone types. A change without
 * seconds is stored as ''.
 */
export function ReconnectDelayCard() {
  const {streamReconnectDelaySecStr, setStreamReconnectDelaySecStr} = useLookStore()
  return (
    <PanelCard
      title="Reproductor (este dispositivo)"
      help="Se guarda en la app del cliente al pulsar «Guardar personalización». Tras un corte de señal recuperable, espera estos segundos y vuelve a intentar el mismo enlace (1–300; por defecto 30)."
    >
      <FormRows
        fields={fields}
        values={{seconds: streamReconnectDelaySecStr}}
        onChange={({seconds = ''}) => setStreamReconnectDelaySecStr(seconds)}
      />
    </PanelCard>
  )
}
