/*
 * Draws the page that belongs to the wizard's current step and mode. The pages keep no state: they
 * read everything from the one wizard object and hand its handlers to the buttons, so a press
 * comes back as a new render. Each page sits in a shared shell with progress, titles and footer.
 * The wizard's work field, null when idle, names the running job; it locks the footer and chooses
 * the labels and spinners.
 */
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {CustomButton} from '../../ui/CustomButton'
import {type OfficeTextKey, useOfficeI18n} from '../../ui/console/useOfficeI18n'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import {CrmApiDocsCard} from './CrmApiDocsCard'
import type {CrmImportResult} from './crmOperations'
import {describeImport} from './describeImport'
import {showText} from './showText'
import type {CrmWizard} from './useCrmWizard'
import {DeleteIntegrationButton, FooterButtons, WizardStep} from './WizardStep'
import {isIntegrationConfigured, type WizardState} from './wizardState'

type PageProps = {wizard: CrmWizard; companyKey: string}

/**
 * Step 3 is what remains after the three checks, so any other number would land there too. At that
 * point every mode but 'webhook', null included, gets the connection page.
 */
export function WizardPages({wizard, companyKey}: PageProps) {
  const {step, mode} = wizard.state
  if (step === 1) return <ModePage wizard={wizard} />
  if (step === 2) return <DetailsPage wizard={wizard} />
  if (step === 4) return <SummaryPage wizard={wizard} />
  return mode === 'webhook' ? (
    <CredentialsPage {...{wizard, companyKey}} />
  ) : (
    <ConnectionPage wizard={wizard} />
  )
}

type WizardPageProps = {
  wizard: CrmWizard
  title: OfficeTextKey
  subtitle: OfficeTextKey
  /**
   * A missing label leaves the footer its default wording. isOff blocks Next in addition to the
   * lock during work.
   */
  next?: {label?: string; isOff?: boolean}
  children: ReactNode
}

/**
 * Translates title and subtitle itself, so pages pass text keys for them, while next.label must
 * arrive already translated. Any running job locks Back and Next, not just one started from the
 * footer, so neither can change the step under it.
 */
function WizardPage({wizard, title, subtitle, next, children}: WizardPageProps) {
  const {t} = useOfficeI18n()
  return (
    <WizardStep
      step={wizard.state.step}
      title={t(title)}
      subtitle={t(subtitle)}
      footer={
        <FooterButtons
          onBack={wizard.handleBack}
          onNext={wizard.handleNext}
          nextLabel={next?.label}
          nextDisabled={next?.isOff}
          loading={wizard.work !== null}
        />
      }
    >
      {children}
    </WizardStep>
  )
}

/**
 * The const assertion keeps the keys and titles as literal types; as plain strings they would no
 * longer fit chooseMode and t.
 */
const modes = [
  {key: 'webhook', icon: '🔗', title: 'wizard.step1.webhookTitle', text: 'wizard.step1.webhookDesc'},
  {key: 'json_api', icon: '📄', title: 'wizard.step1.jsonTitle', text: 'wizard.step1.jsonDesc'},
] as const

/**
 * Next stays off until a mode is chosen. The banner goes by the stored bundle, not by the choice:
 * with a stored 'json_api' it still says JSON API after the user taps the webhook card. Any other
 * stored mode is labelled Webhook.
 */
function ModePage({wizard}: {wizard: CrmWizard}) {
  const {t} = useOfficeI18n()
  const {bundle, mode} = wizard.state
  return (
    <WizardPage
      wizard={wizard}
      title="wizard.step1.title"
      subtitle="wizard.step1.subtitle"
      next={{isOff: mode === null}}
    >
      {isIntegrationConfigured(bundle) && (
        <View style={[styles.box, styles.good]}>
          <Text style={styles.boxTitle}>{t('wizard.step1.activeBanner')}</Text>
          <Text style={styles.text}>
            {t('wizard.step1.activeBannerText')}
            {bundle?.integrationMode === 'json_api' ? ' (JSON API).' : ' (Webhook).'}
          </Text>
          <View style={styles.row}>
            <CustomButton title={t('wizard.step1.viewCredentials')} onPress={wizard.openSavedCredentials} />
            <DeleteIntegrationButton
              onPress={wizard.confirmDeleteIntegration}
              loading={wizard.work === 'deleting'}
            />
          </View>
        </View>
      )}
      {modes.map(({key, icon, title, text}) => (
        <Pressable
          key={key}
          role="radio"
          aria-checked={mode === key}
          onPress={() => wizard.chooseMode(key)}
          style={[styles.mode, mode === key && styles.chosenMode]}
        >
          <Text style={styles.modeIcon}>{icon}</Text>
          <View style={styles.fill}>
            <Text style={styles.boxTitle}>{t(title)}</Text>
            <Text style={styles.text}>{t(text)}</Text>
          </View>
        </Pressable>
      ))}
    </WizardPage>
  )
}

/**
 * Webhook asks for a name, the other mode for an address and a token. All typing goes through
 * wizard.type, and the fields are locked while a job runs, so the values can't shift under it.
 */
function DetailsPage({wizard}: {wizard: CrmWizard}) {
  const {t} = useOfficeI18n()
  const {state} = wizard
  // Each field name is a key of WizardState, which lets the whole state be passed as the form's
  // values. Renaming a state field means renaming it here.
  const nameFields: readonly FormField<WizardState>[] = [
    {name: 'crmName', label: t('wizard.step2.crmNameLabel'), placeholder: t('wizard.step2.crmPlaceholder')},
  ]
  // Upper and lower case can matter in a URL path and in a token, so both fields ask for no
  // automatic capitals.
  const sourceFields: readonly FormField<WizardState>[] = [
    {
      name: 'jsonUrl',
      label: t('wizard.step2.jsonUrlLabel'),
      placeholder: t('wizard.step2.jsonUrlPlaceholder'),
      capitals: 'none',
    },
    {
      name: 'bearerToken',
      label: t('wizard.step2.bearerLabel'),
      placeholder: t('wizard.step2.bearerPlaceholder'),
      capitals: 'none',
    },
  ]
  // Decides fields and titles together, and treats every mode but 'webhook' as the JSON source,
  // the same split as in step 3.
  const isWebhook = state.mode === 'webhook'
  return (
    <WizardPage
      wizard={wizard}
      title={isWebhook ? 'wizard.step2.webhookTitle' : 'wizard.step2.jsonTitle'}
      subtitle={isWebhook ? 'wizard.step2.webhookSubtitle' : 'wizard.step2.jsonSubtitle'}
    >
      <FormRows
        fields={isWebhook ? nameFields : sourceFields}
        values={state}
        onChange={wizard.type}
        isDisabled={wizard.work !== null}
      />
    </WizardPage>
  )
}

/**
 * Shows what the CRM needs in order to call in. Both token buttons wait for a running job, since
 * renewing would change the token that copying reads; the URL button only shows text already at
 * hand and stays on. The dash for an empty value is for display alone: copying passes the raw
 * webhookUrl.
 */
function CredentialsPage({wizard, companyKey}: PageProps) {
  const {t} = useOfficeI18n()
  const {inboundToken, webhookUrl, state} = wizard
  return (
    <WizardPage wizard={wizard} title="wizard.step3.webhookTitle" subtitle="wizard.step3.webhookSubtitle">
      <Text style={styles.text}>{t('wizard.step3.headerHint')}</Text>
      <Text selectable style={styles.secret}>
        {inboundToken || '—'}
      </Text>
      <View style={styles.row}>
        <CustomButton
          title={t('wizard.step3.copyToken')}
          disabled={wizard.work !== null}
          onPress={() => void wizard.copyToken()}
        />
        <CustomButton
          title={t('wizard.step3.newToken')}
          variant="purple"
          disabled={wizard.work !== null}
          onPress={() => void wizard.handleRegenToken()}
        />
      </View>
      <Text style={styles.label}>{t('wizard.step3.webhookUrlLabel')}</Text>
      <Text selectable style={styles.secret}>
        {webhookUrl || '—'}
      </Text>
      <View style={styles.row}>
        <CustomButton
          title={t('wizard.step3.copyUrl')}
          onPress={() => showText(t('wizard.summary.url'), webhookUrl)}
        />
      </View>
      <DeleteIntegrationButton
        onPress={wizard.confirmDeleteIntegration}
        loading={wizard.work === 'deleting'}
      />
      <CrmApiDocsCard
        companyKey={companyKey}
        crm={state.bundle?.crm}
        onCopy={showText}
        title={t('wizard.docs.title')}
        hint={t('wizard.docs.hintWebhook')}
      />
    </WizardPage>
  )
}

/**
 * Leads from test to import: the import button appears only after a successful test that found
 * clients. Both outcomes live in the wizard's state, so they stay visible for as long as they are
 * kept there.
 */
function ConnectionPage({wizard}: {wizard: CrmWizard}) {
  const {t} = useOfficeI18n()
  const {work} = wizard
  const {testResult, importResult} = wizard.state
  // No test yet and a failed test both give false here. The result box therefore checks testResult
  // itself: null draws no box, a failed test a red one.
  const isOk = testResult?.ok === true
  // Total and preview are judged apart, as either may be there without the other. A count of 120
  // with 3 previews gives three cards under a heading with 120; a count of 0 with 2 previews still
  // offers the import. Only when both are empty does the hint appear. The cards are keyed by
  // position, which holds up even where ids are missing or repeated.
  const clients = testResult?.previewClients ?? []
  const count = testResult?.clientTotalCount ?? 0
  // Until a test succeeds, Next is worded as test and continue. After that the label is undefined
  // and the footer falls back to its own; the handler is the same in both cases.
  return (
    <WizardPage
      wizard={wizard}
      title="wizard.step3.jsonTitle"
      subtitle="wizard.step3.jsonSubtitle"
      next={{label: isOk ? undefined : t('wizard.step3.testAndContinue')}}
    >
      <View style={styles.row}>
        <CustomButton
          title={t(work === 'testing' ? 'wizard.step3.testing' : 'wizard.step3.testConnection')}
          disabled={work !== null}
          onPress={wizard.handleTestConnection}
        />
      </View>
      {isOk && <Text style={styles.success}>{t('wizard.step3.connectionOk')}</Text>}
      {testResult && (
        <View role="status" style={[styles.box, isOk ? styles.good : styles.bad]}>
          <Text style={styles.boxTitle}>
            {t(isOk ? 'wizard.result.success' : 'wizard.result.error')}
            {testResult.statusCode ? ` (HTTP ${testResult.statusCode})` : ''}
          </Text>
          <Text style={styles.text}>{testResult.message || '—'}</Text>
        </View>
      )}
      {isOk && (count > 0 || clients.length > 0) && (
        <>
          <Text role="heading" style={styles.boxTitle}>
            {t('wizard.step3.foundClients', {count})}
          </Text>
          {clients.map(({name, email, phone}, index) => (
            <View key={index} style={styles.box}>
              <Text style={styles.boxTitle}>{name}</Text>
              <Text style={styles.text}>
                {t('wizard.step3.email')}: {email}
              </Text>
              <Text style={styles.text}>
                {t('wizard.step3.phone')}: {phone}
              </Text>
            </View>
          ))}
          <CustomButton
            title={t(work === 'importing' ? 'wizard.step3.importing' : 'wizard.step3.importClients')}
            variant="green"
            disabled={work !== null}
            onPress={wizard.handleImportClients}
          />
        </>
      )}
      {isOk && count === 0 && clients.length === 0 && (
        <Text style={styles.text}>{t('wizard.step3.noClientIdHint')}</Text>
      )}
      {importResult && <ImportOutcome result={importResult} />}
    </WizardPage>
  )
}

function ImportOutcome({result}: {result: CrmImportResult}) {
  const {t} = useOfficeI18n()
  // hasChanged only decides the emphasis: the sentence is bold when the import changed something
  // and plain when it didn't.
  const {text, hasChanged} = describeImport(result, t)
  return (
    <View role="status" style={[styles.box, styles.good]}>
      <Text style={styles.text}>{t('wizard.result.importTitle')}</Text>
      <Text style={hasChanged ? styles.boxTitle : styles.text}>{text}</Text>
    </View>
  )
}

/**
 * Lists what was set up, for a last look before finishing. The check here is for 'json_api', so
 * any other mode, null included, gets the webhook rows.
 */
function SummaryPage({wizard}: {wizard: CrmWizard}) {
  const {t} = useOfficeI18n()
  const {inboundToken, webhookUrl} = wizard
  const {mode, crmName, jsonUrl, testResult} = wizard.state
  // The text key also serves as the row's React key, so it may stand only once in each list.
  // Missing and empty values are allowed and show as a dash, for instance the test row when no
  // test result is kept.
  const rows: [OfficeTextKey, string | undefined | null][] =
    mode === 'json_api'
      ? [
          ['wizard.summary.modeLabel', t('wizard.summary.modeJson')],
          ['wizard.summary.url', jsonUrl],
          ['wizard.summary.test', testResult?.message],
        ]
      : [
          ['wizard.summary.modeLabel', t('wizard.summary.modeWebhook')],
          ['wizard.summary.crm', crmName],
          ['wizard.summary.token', inboundToken],
          ['wizard.summary.webhookUrl', webhookUrl],
        ]
  // Finishing calls the same handleNext as the other steps. Only the label differs, so what
  // happens at the end is decided in the wizard, not here.
  return (
    <WizardPage
      wizard={wizard}
      title="wizard.step4.title"
      subtitle="wizard.step4.subtitle"
      next={{label: t('wizard.step4.finish')}}
    >
      <View style={styles.box}>
        {rows.map(([label, value]) => (
          <View key={label} style={styles.summaryRow}>
            <Text style={styles.label}>{t(label).toUpperCase()}</Text>
            <Text selectable style={styles.text}>
              {value || '—'}
            </Text>
          </View>
        ))}
      </View>
      <DeleteIntegrationButton
        onPress={wizard.confirmDeleteIntegration}
        loading={wizard.work === 'deleting'}
      />
    </WizardPage>
  )
}

/**
 * good and bad hold only colours and are laid over box, as chosenMode is over mode. They must come
 * after the base in a style array, because the later style wins.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  text: {color: '#475569', fontSize: 14, lineHeight: 20},
  label: {color: '#64748b', fontSize: 12, fontWeight: '700'},
  success: {color: '#15803d', fontSize: 14, lineHeight: 20, fontWeight: '600'},
  box: {
    gap: 8,
    padding: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#e2e8f0',
    backgroundColor: '#FFFFFF',
  },
  good: {borderColor: '#bbf7d0', backgroundColor: '#f0fdf4'},
  bad: {borderColor: '#fecaca', backgroundColor: '#fef2f2'},
  boxTitle: {color: '#0f172a', fontSize: 15, fontWeight: '700'},
  mode: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: '#e2e8f0',
    backgroundColor: '#FFFFFF',
  },
  chosenMode: {borderColor: '#2563eb', backgroundColor: '#eff6ff'},
  modeIcon: {fontSize: 26},
  secret: {
    padding: 14,
    borderRadius: 10,
    backgroundColor: '#0f172a',
    color: '#e2e8f0',
    fontSize: 13,
    lineHeight: 19,
  },
  summaryRow: {gap: 2},
})
