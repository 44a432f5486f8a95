import type {KeyboardTypeOptions} from 'react-native'

export type FormFieldKind =
  | 'text'
  | 'longText'
  | 'password'
  /** Kept as typed text, so that it can be emptied and retyped. */
  | 'number'
  | 'dateTime'
  | 'switch'
  | 'chips'
  | 'slider'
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
  /** Of chips. */
  options?: readonly {value: unknown; label: string; icon?: string}[]
  isShown?: (values: Values) => boolean
  isDisabled?: (values: Values) => boolean
  /** What is wrong with what was typed. */
  error?: (values: Values) => string | null | undefined
  /** What else a change of this field sets. */
  alsoSets?: (value: unknown, values: Values) => Partial<Values>
  placeholder?: string
  keyboard?: KeyboardTypeOptions
  maxLength?: number
  /** Of numbers and sliders. */
  min?: number
  max?: number
  step?: number
  /** Shown behind a slider's value. */
  unit?: string
  /** Of images: what the picture must fit. */
  picture?: PictureRule
}

export type PictureRule = {
  /** Logos keep their transparency as PNG; photos are JPEG. */
  format: 'png' | 'jpeg'
  /** Width to height, such as [16, 9]; the picker offers to crop. */
  aspect?: readonly [number, number]
  /** The longest embedded address that may be saved, in characters. */
  maxLength?: number
}

export type FormRowsProps<Values extends object> = {
  fields: readonly FormField<Values>[]
  values: Values
  onChange: (change: Partial<Values>) => void
  isDisabled?: boolean
  /** Errors show once something was to be saved. */
  showErrors?: boolean
}
