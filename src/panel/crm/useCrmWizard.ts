import {useState} from 'react'
import {log} from '../../config/log'
import {readErrorMessage} from '../../config/readErrorMessage'
import {appAlert} from '../../ui/appAlert'
import {useServerReload, useTellUser} from '../../ui/console/serverData'
import {useIsHere} from '../../ui/console/useIsHere'
import {type OfficeTextKey, useOfficeI18n} from '../../ui/console/useOfficeI18n'
import {
  type CrmCompany,
  failTest,
  importClients,
  renewToken,
  saveJsonSource,
  saveMode,
  saveWebhook,
  testJsonSource,
} from './crmActions'
import {
  type CompanyIntegrationApiBundle,
  deleteCompanyIntegration,
  fetchCompanyIntegrationApiBundle,
} from './crmOperations'
import {describeImport} from './describeImport'
import {showText} from './showText'
import {
  emptyWizard,
  isSameIntegration,
  learnIntegration,
  learnNewest,
  openWizard,
  readCredentials,
  renewWizard,
  takeNewest,
  typeInWizard,
  type WizardState,
} from './wizardState'

type Work = 'saving' | 'testing' | 'importing' | 'deleting' | 'reading'

type WizardInput = CrmCompany & {
  companyName: string
  isShown?: boolean
  bundle: CompanyIntegrationApiBundle | null
  onBack?: () => void
}

export type CrmWizard = ReturnType<typeof useCrmWizard>

const lastChanges = new Map<string, Promise<unknown>>()

/** Ends with what a wizard of this company is still saving, though it was closed. */
export const waitForChanges = (companyKey: string) => lastChanges.get(companyKey)

export function useCrmWizard({companyKey, companyName, panel, isShown, bundle, onBack}: WizardInput) {
  const {t} = useOfficeI18n()
  const {tell} = useTellUser()
  const isHere = useIsHere(isShown)
  const company = {companyKey, panel}
  const [state, setState] = useState(() => openWizard(companyName, bundle))
  const [read, setRead] = useState(bundle)
  const renew = (newest: CompanyIntegrationApiBundle | null) =>
    setState(now => renewWizard(now, companyName, newest))
  if (bundle !== read) {
    setRead(bundle)
    renew(bundle)
  }
  const reload = useServerReload(companyKey)
  const [work, setWork] = useState<Work | null>(null)
  const change = (changed: Partial<WizardState>) => setState(now => ({...now, ...changed}))
  const learn = (saved: CompanyIntegrationApiBundle) =>
    setState(now => ({...now, bundle: learnIntegration(now.bundle, saved)}))
  const hasSource = state.jsonUrl.trim() !== '' && state.bearerToken.trim() !== ''

  /** One piece of work at a time; what it throws is told. */
  const run = async (kind: Work, otherwise: OfficeTextKey, task: () => Promise<void>) => {
    if (work) return
    setWork(kind)
    const working = task().catch(error => tell(t('common.error'), readErrorMessage(error, t(otherwise))))
    const isChange = kind === 'saving' || kind === 'deleting'
    if (isChange) lastChanges.set(companyKey, working)
    await working
    setWork(null)
    // What was refused may have been done, and a reading under way may be older.
    if (isChange) void reload('integration')
  }
  const readNewest = async () => {
    const newest = await fetchCompanyIntegrationApiBundle(companyKey, {panel})
    renew(newest)
    return learnNewest(state.bundle, newest)
  }
  /** For what can't be taken back: a colleague may have set up another one since. */
  const checkShown = async () => {
    if (!isSameIntegration(state.bundle, await readNewest())) {
      throw new Error(t('wizard.alerts.integrationChanged'))
    }
  }

  const test = async () => {
    const testResult = await testJsonSource(company, state).catch(error =>
      failTest(readErrorMessage(error, t('wizard.alerts.connectionFailedDesc'))),
    )
    change({testResult})
    return testResult
  }

  const leaveDetails = async () => {
    if (state.mode === 'json_api') {
      if (hasSource) return change({step: 3})
      return appAlert(t('wizard.alerts.jsonRequired'), t('wizard.alerts.jsonRequiredDesc'))
    }
    if (!state.crmName.trim()) {
      return appAlert(t('wizard.alerts.crmNameRequired'), t('wizard.alerts.crmNameRequiredDesc'))
    }
    const stored = await saveMode(company, 'webhook')
    const {crmName} = takeNewest(state, companyName, stored)
    learn(stored)
    const hasKey = Boolean(state.bundle?.crm?.inboundApiKey || stored.crm?.inboundApiKey)
    learn({crm: await saveWebhook(companyKey, crmName, hasKey)})
    setState(now => ({...now, step: 3, ...(now.crmName === state.crmName && {crmName})}))
  }
  const leaveTest = async () => {
    if (state.mode === 'webhook') return change({step: 4})
    const result = state.testResult?.ok ? state.testResult : await test()
    if (!result.ok) {
      const message = result.message || t('wizard.alerts.connectionFailedDesc')
      return tell(t('wizard.alerts.connectionFailed'), message)
    }
    const stored = await saveMode(company, 'json_api').catch(error =>
      log.warn('[ApiCrmWizard] saveCompanyIntegrationMode:', readErrorMessage(error)),
    )
    if (stored) {
      const {jsonUrl, bearerToken} = takeNewest(state, companyName, stored)
      learn(stored)
      if (jsonUrl !== state.jsonUrl || bearerToken !== state.bearerToken) {
        setState(now => typeInWizard(now, {jsonUrl, bearerToken}))
        throw new Error(t('wizard.alerts.sourceChanged'))
      }
    }
    learn({integrationMode: 'json_api', json: await saveJsonSource(company, state)})
    change({step: 4})
  }

  const handleNext = () => {
    if (state.step === 1) return change({step: 2})
    if (state.step === 4) return onBack?.()
    void run('saving', 'wizard.alerts.continueFailed', state.step === 2 ? leaveDetails : leaveTest)
  }
  const handleBack = () => {
    if (state.step === 1) onBack?.()
    else change({step: (state.step - 1) as WizardState['step']})
  }

  const handleImportClients = () => {
    if (!hasSource) return appAlert(t('wizard.alerts.jsonRequired'), t('wizard.alerts.jsonRequiredDesc'))
    change({importResult: null})
    void run('importing', 'wizard.alerts.importFailed', async () => {
      const importResult = await importClients(company, state)
      change({importResult})
      const {ok, importados, actualizados, error, message} = importResult
      if (!ok && !importados && !actualizados) {
        tell(t('wizard.alerts.importTitle'), error || message || t('wizard.alerts.importFailed'))
      } else if (!isHere()) {
        tell(t('wizard.alerts.importTitle'), describeImport(importResult, t).text)
      }
    })
  }

  const handleDeleteIntegration = () =>
    run('deleting', 'wizard.alerts.deleteFailed', async () => {
      await checkShown()
      if (!(await deleteCompanyIntegration(companyKey, {panel}))) throw new Error('')
      setState(emptyWizard(companyName))
      tell(t('wizard.alerts.okTitle'), t('wizard.alerts.integrationDeleted'))
    })

  return {
    state,
    ...readCredentials(companyKey, state.bundle),
    work,
    handleNext,
    handleBack,
    handleImportClients,
    chooseMode: (mode: WizardState['mode']) => change({mode}),
    type: (typed: Parameters<typeof typeInWizard>[1]) => setState(now => typeInWizard(now, typed)),
    handleTestConnection: () => {
      change({importResult: null})
      void run('testing', 'wizard.alerts.connectionFailedDesc', async () => void (await test()))
    },
    handleRegenToken: () =>
      run('saving', 'wizard.alerts.tokenFailed', async () => {
        await checkShown()
        learn({crm: await renewToken(companyKey)})
      }),
    /** A dead one would cut the CRM off. */
    copyToken: () =>
      run('reading', 'wizard.alerts.continueFailed', async () => {
        const {inboundToken} = readCredentials(companyKey, await readNewest())
        if (isHere()) showText(t('wizard.summary.token'), inboundToken)
      }),
    openSavedCredentials: () => setState(now => openWizard(companyName, now.bundle)),
    confirmDeleteIntegration: () =>
      appAlert(t('wizard.alerts.deleteTitle'), t('wizard.alerts.deleteConfirm'), [
        {text: t('common.cancel'), style: 'cancel'},
        {
          text: t('wizard.alerts.yesDelete'),
          style: 'destructive',
          onPress: () => void handleDeleteIntegration(),
        },
      ]),
  }
}
