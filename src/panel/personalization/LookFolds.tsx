import type {ComponentType} from 'react'
import {FieldNote} from '../../ui/form/FieldNote'
import type {FormField} from '../../ui/form/formField.types'
import type {ThemeForm} from '../look/themeForm'
import {FoldSection} from './FoldSection'
import {LookRows} from './LookRows'

/** One part of an editor that folds away. */
export type LookFold = {
  title: string
  subtitle?: string
  isClosed?: boolean
  /** Above the fields. */
  note?: string
  /** Above the fields, for what no table can say. */
  Content?: ComponentType
  fields?: readonly FormField<ThemeForm>[]
}

export function LookFolds({folds}: {folds: readonly LookFold[]}) {
  return folds.map(({title, subtitle, isClosed, note, Content, fields}) => (
    <FoldSection key={title} title={title} subtitle={subtitle} defaultOpen={!isClosed}>
      <FieldNote text={note} isAbove />
      {Content && <Content />}
      {fields && <LookRows fields={fields} />}
    </FoldSection>
  ))
}
