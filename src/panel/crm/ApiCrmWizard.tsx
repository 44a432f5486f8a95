/*
 * Puts the CRM wizard on screen in stages. A blank company key ends in a notice; any other key
 * leads to a reading of the stored integration, and only a finished reading mounts the wizard,
 * which hands the bundle to useCrmWizard. What that hook returns then drives both the
 * documentation card and the pages. Every stage is drawn inside the same frame, a plain block when
 * embedded and a scrolling page of its own otherwise.
 */
import {type ReactNode, useState} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {CustomButton} from '../../ui/CustomButton'
import {useServerData} from '../../ui/console/serverData'
import {useOfficeI18n} from '../../ui/console/useOfficeI18n'
import {LanguageToggle} from '../../ui/LanguageToggle'
import {CrmApiDocsCard} from './CrmApiDocsCard'
import {type CompanyIntegrationApiBundle, fetchCompanyIntegrationApiBundle} from './crmOperations'
import {showText} from './showText'
import {useCrmWizard, waitForChanges} from './useCrmWizard'
import {WizardPages} from './WizardPages'

export type ApiCrmWizardProps = {
  companyKey: string
  companyName?: string | null
  /**
   * Without it the standalone page draws no back link; an embedded one never draws it.
   */
  onBack?: () => void
  /** Its host draws a title of its own. */
  embedded?: boolean
  /** Asks the panel's backend. */
  panelMode?: boolean
  /** False while its host hides it. */
  isShown?: boolean
}

/** Connects a company's customer system: it tells the platform of changes, or the platform reads its list. */
export function ApiCrmWizard(props: ApiCrmWizardProps) {
  // The trimmed key is what the query, the wizard and React's key get, so ' acme ' and 'acme' are
  // one company and a key of blanks counts as none.
  const companyKey = props.companyKey.trim()
  const {t} = useOfficeI18n()
  if (!companyKey) {
    return (
      <Frame {...props}>
        <Text style={styles.notice}>{t('wizard.header.noKey')}</Text>
        <CustomButton title={t('common.back')} onPress={props.onBack} style={styles.start} />
      </Frame>
    )
  }
  // Each company starts afresh: nothing typed for one may reach another.
  return <CompanyWizard key={companyKey} {...props} companyKey={companyKey} />
}

/** Nothing can be typed until the stored integration is known: it would come over the typed fields. */
function CompanyWizard(props: ApiCrmWizardProps) {
  const {companyKey, panelMode: panel = false} = props
  const integration = useServerData(companyKey, ['integration'], async () => {
    // The fetch starts only once this has resolved, so the order of the two matters. A rejection
    // here fails the reading just as a failed fetch would.
    await waitForChanges(companyKey)
    return fetchCompanyIntegrationApiBundle(companyKey, {panel})
  })
  // What an earlier visit read may have been changed since. Once the wizard is open, a failed reading doesn't close it.
  const isRead = integration.isFetchedAfterMount && integration.isSuccess
  // Goes from false to true and is never set back, so the wizard stays mounted, with what was
  // typed in it, through later readings.
  const [isOpen, setIsOpen] = useState(false)
  // Set during the render, not in an effect: React drops this pass and renders again at once, so
  // the waiting view isn't painted in between. The check of isOpen keeps that from looping.
  if (isRead && !isOpen) setIsOpen(true)
  // Opening depends on the success of the reading, not on its content: a company without a bundle
  // gets the wizard too, with null.
  if (isOpen) return <OpenWizard {...props} bundle={integration.data ?? null} />
  // Fetching is asked first, so a retry replaces the failure text with the spinner. The text and
  // its button show only while no reading runs and the wizard hasn't opened.
  return (
    <Frame {...props}>
      {integration.isFetching ? (
        <ActivityIndicator size="large" color="#2563eb" style={styles.wait} />
      ) : (
        <>
          <Text role="alert" style={styles.failure}>
            No se pudo leer la integración de la empresa.
          </Text>
          <CustomButton title="Reintentar" onPress={() => void integration.refetch()} style={styles.start} />
        </>
      )}
    </Frame>
  )
}

/**
 * Kept apart from the reading so that useCrmWizard first runs with the bundle at hand. The
 * documentation card takes its crm from the wizard's state, not from the prop, and so follows what
 * changes there.
 */
function OpenWizard(props: ApiCrmWizardProps & {bundle: CompanyIntegrationApiBundle | null}) {
  const {companyKey, companyName, panelMode: panel = false, isShown, bundle, onBack} = props
  const {t} = useOfficeI18n()
  const wizard = useCrmWizard({companyKey, companyName: companyName ?? '', panel, isShown, bundle, onBack})
  return (
    <Frame {...props}>
      <CrmApiDocsCard
        companyKey={companyKey}
        crm={wizard.state.bundle?.crm}
        onCopy={showText}
        title={t('wizard.docs.title')}
        hint={t('wizard.docs.hint')}
      />
      <WizardPages wizard={wizard} companyKey={companyKey} />
    </Frame>
  )
}

/**
 * Embedded, it leaves scrolling, side padding, title and back link to the host and keeps just the
 * company line and the language toggle.
 */
function Frame({companyKey, onBack, embedded, children}: ApiCrmWizardProps & {children: ReactNode}) {
  const {t} = useOfficeI18n()
  const {top, bottom} = useSafeAreaInsets()
  if (embedded) {
    return (
      <View style={styles.content}>
        <View style={styles.line}>
          <Text style={styles.company}>CODE API: {companyKey}</Text>
          <LanguageToggle compact />
        </View>
        {children}
      </View>
    )
  }
  // The insets come on top of the fixed padding: a top inset of 44 gives 64. With 'handled', a
  // button reacts to the first tap while the keyboard is up; by default that tap would only close
  // the keyboard.
  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={[
        styles.content,
        styles.whole,
        {paddingTop: top + 20, paddingBottom: bottom + 32},
      ]}
      keyboardShouldPersistTaps="handled"
    >
      {onBack && (
        <Pressable role="link" onPress={onBack} style={styles.start}>
          <Text style={styles.back}>{t('wizard.header.back')}</Text>
        </Pressable>
      )}
      <View style={styles.line}>
        <Text role="heading" style={styles.title}>
          {t('wizard.header.title')}
        </Text>
        <LanguageToggle compact />
      </View>
      {companyKey !== '' && <Text style={styles.company}>{companyKey}</Text>}
      {children}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#f8fafc'},
  content: {width: '100%', gap: 16},
  whole: {maxWidth: 820, alignSelf: 'center', paddingHorizontal: 20},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  title: {color: '#0f172a', fontSize: 22, fontWeight: '800'},
  company: {flexShrink: 1, color: '#64748b', fontSize: 13, fontWeight: '600'},
  back: {color: '#2563eb', fontSize: 14, fontWeight: '700'},
  start: {alignSelf: 'flex-start'},
  notice: {color: '#334155', fontSize: 15, lineHeight: 22},
  failure: {color: '#b91c1c', fontSize: 15, lineHeight: 22},
  wait: {paddingVertical: 60},
})
