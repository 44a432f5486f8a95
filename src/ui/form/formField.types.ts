import type {TextInputProps} from 'react-native'
import type {PictureFormat} from '../../platform/openPicture.types'

export type FormFieldKind =
  | 'text'
  | 'longText'
  | 'password'
  /** Kept as typed text, so that it can be emptied and retyped. */
  | 'number'
  /** Typed as "2026-05-21". */
  | 'date'
  /** Typed as "14:30". */
  | 'time'
  | 'switch'
  | 'chips'
  | 'slider'
  /** Kept as typed. */
  | 'color'
  | 'image'
  /** A value to read. */
  | 'value'

/** One line of a form. A table of these is drawn by `FormRows`; a field added later is a line. */
export type FormField<Values extends object> = {
  name: keyof Values & string
  kind?: FormFieldKind
  label: string
  hint?: string | ((values: Values) => string)
  isRequired?: boolean
  /** Shares its line with the next one where there is room. */
  isHalf?: boolean
  isShown?: (values: Values) => boolean
  isDisabled?: (values: Values) => boolean
  /** What is wrong with what was typed. */
  error?: (values: Values) => string | null | undefined
  /** What the control shows, where that isn't the value itself: a switch that is on unless it is false. */
  read?: (values: Values) => unknown
  /** What else a change of this field sets; it may also correct the field itself. */
  alsoSets?: (value: unknown, values: Values) => Partial<Values>
  /** Of chips. */
  options?: readonly FormOption[]
  placeholder?: string
  keyboard?: TextInputProps['keyboardType']
  /** Correction is off too where there are none or all. */
  capitals?: TextInputProps['autoCapitalize']
  maxLength?: number
  /** Of texts: the cursor stands in it once the form opens, which also brings it into sight. */
  takesFocus?: boolean
  /** Of numbers and sliders. */
  min?: number
  max?: number
  step?: number
  /** Shown behind a slider's value. */
  unit?: string
  /** What a slider's ends stand for. */
  ends?: readonly [string, string]
  /** The colour that an empty one stands for: shown in its place, but not while somebody types. */
  unset?: string
  /** A slider's colour. */
  accent?: (values: Values) => string
  /** Of images. */
  picture?: PictureRule
}

export type FormOption = {value: unknown; label: string; icon?: string}

export type PictureRule = {
  /** Logos keep their transparency as PNG; photos are JPEG. */
  format?: PictureFormat
  /** In pixels; 320 when left out. */
  longestSide?: number
  /** The longest embedded address that may be saved, in characters; a logo's when left out. */
  maxLength?: number
  /** Width to height, such as [16, 9]: devices offer to crop. */
  aspect?: readonly [number, number]
  buttonLabel?: string
  /** Above the picture. */
  caption?: string
}

export type FormRowsProps<Values extends object> = {
  fields: readonly FormField<Values>[]
  values: Values
  onChange: (change: Partial<Values>) => void
  isDisabled?: boolean
  /** Errors show once something was to be saved. */
  showErrors?: boolean
}
