/*
 * Turns a list of fold descriptions into collapsible sections, drawn in list order, with one set
 * of values and one change handler shared by their fields.
 */
import type {ComponentType} from 'react'
import {FieldNote} from '../../ui/form/FieldNote'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {FoldSection} from './FoldSection'

/** One part of an editor that folds away. */
export type LookFold<Values extends object> = {
  title: string
  subtitle?: string
  isClosed?: boolean
  isShown?: (values: Values) => boolean
  /** Above the fields. */
  note?: string
  /** Above the fields, for what no table can say. */
  Content?: ComponentType
  fields?: readonly FormField<Values>[]
}

type LookFoldsProps<Values extends object> = {
  folds: readonly LookFold<Values>[]
  values: Values
  onChange: (change: Partial<Values>) => void
}

export function LookFolds<Values extends object>({folds, values, onChange}: LookFoldsProps<Values>) {
  // isShown left out counts as shown, while a returned false hides the fold. Titles serve as keys
  // and must differ within a list; a fold that is hidden and shown again mounts anew.
  return folds
    .filter(({isShown}) => isShown?.(values) ?? true)
    .map(({title, subtitle, isClosed, note, Content, fields}) => (
      <FoldSection key={title} title={title} subtitle={subtitle} defaultOpen={!isClosed}>
        <FieldNote text={note} isAbove />
        {Content && <Content />}
        {fields && <FormRows {...{fields, values, onChange}} />}
      </FoldSection>
    ))
}
