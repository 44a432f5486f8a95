import {Text, View} from 'react-native'
import {AppPrimaryButton} from '../../ui/AppPrimaryButton'
import {FormMenu} from '../../ui/console/FormMenu'
import {useFocusAfterAlert} from '../../ui/form/useFocusAfterAlert'
import {SectionCard} from '../../ui/SectionCard'
import {useShell} from '../../ui/shellContext'
import type {RegisterFeedback} from '../consoleState'
import {styles} from '../developerTheme'
import {FieldGroups} from './FieldGroups'
import {NEW_COMPANY_SECTIONS, type NewCompanyFormValues} from './newCompany'
import {PlatformCards} from './PlatformCards'
import {useRegistration} from './useRegistration'

const FORM_ID = 'tovix-new-company'

/** Registers a company, its access mode and its panel's first user. */
export function NewCompanyPage() {
  const {registration, change, openSection, register} = useRegistration()
  const {form, section, feedback, isRunning} = registration
  const {width} = useShell()
  useFocusAfterAlert(FORM_ID, feedback)
  const changeForm = (changed: Partial<NewCompanyFormValues>) => {
    // The form is emptied with the answer: what was typed meanwhile would go without a word.
    if (!isRunning) change(now => ({form: {...now.form, ...changed}}))
  }

  return (
    <SectionCard
      title="Nueva empresa"
      help="Registro completo: datos fiscales, sucursal, marca, módulos, API o almacenamiento local de clientes, lista IPTV/EPG por empresa, seguridad y usuario para /panel. Los campos con * son obligatorios."
    >
      <FormFeedbackBanner feedback={feedback} />
      <FormMenu
        label="Secciones del registro"
        sections={NEW_COMPANY_SECTIONS}
        open={section}
        onOpen={openSection}
        isWide={width - (width < 900 ? 200 : 260) >= 640}
      >
        <View id={FORM_ID}>
          <FieldGroups
            groups={NEW_COMPANY_SECTIONS.find(({key}) => key === section)?.groups ?? []}
            values={form}
            onChange={changeForm}
          />
        </View>
        {section === 'api_almacenamiento' && form.clientRecordsStorage === 'api' && (
          <PlatformCards
            platforms={form.clientRecordPlatforms}
            onChange={clientRecordPlatforms => changeForm({clientRecordPlatforms})}
          />
        )}
      </FormMenu>
      <View style={{marginTop: 24}}>
        <AppPrimaryButton
          title={isRunning ? '…' : 'Registrar empresa'}
          disabled={isRunning}
          onPress={() => void register()}
        />
      </View>
    </SectionCard>
  )
}

export function FormFeedbackBanner({feedback}: {feedback: RegisterFeedback | null}) {
  if (!feedback?.message) return null
  const tint = feedback.type === 'error' ? styles.formFeedbackError : styles.formFeedbackSuccess
  return (
    <View role="alert" style={[styles.formFeedbackBanner, tint]}>
      {feedback.title !== '' && <Text style={styles.formFeedbackTitle}>{feedback.title}</Text>}
      <Text style={styles.formFeedbackText}>{feedback.message}</Text>
    </View>
  )
}
