import type {ComponentType} from 'react'
import {View} from 'react-native'
import type {AppConfig} from '../config/defaultConfig'
import {DeveloperLoginGate} from '../developer/DeveloperLoginGate'
import {ApiCrmWizard} from '../panel/crm/ApiCrmWizard'
import {Panel} from '../panel/Panel'
import {pushPagePath} from '../platform/pageAddress'
import type {WebRoute} from '../theme/webStartState'
import {getShellRootStyle} from '../ui/useShellLayout'
import {type CompanySettings, saveCompanySettings} from './saveCompanySettings'
import type {ClientCompany} from './useClientCompany'

type Faces = {
  panel: {config: AppConfig; onSave: (settings: CompanySettings) => void; onCancel: () => void}
  developer: {onBack: () => void}
  crm_wizard: {companyKey: string; companyName: string; onBack: () => void}
}

/**
 * A face joins with one line. All of them are imported here and none asks for code of its own later: the bundler puts
 * what two such pieces share into the first bundle, which every viewer loads.
 */
const faces: {[Route in keyof Faces]: ComponentType<Faces[Route]>} = {
  panel: Panel,
  developer: DeveloperLoginGate,
  // Whoever knows a company's public key could read its inbound key there.
  crm_wizard: props => (
    <DeveloperLoginGate onBack={props.onBack}>
      <ApiCrmWizard {...props} />
    </DeveloperLoginGate>
  ),
}

type BackOfficeProps = {route: Exclude<WebRoute, 'home'>; company: ClientCompany}

/** The rooms behind the television, each filling the window. */
export function BackOffice({route, company}: BackOfficeProps) {
  const {config, setRoute} = company
  const openHome = () => {
    setRoute('home')
    pushPagePath('/')
  }
  return (
    <View style={getShellRootStyle()}>
      {route === 'panel' && (
        <faces.panel
          config={config}
          onSave={settings => company.setConfig(saveCompanySettings(settings, company))}
          onCancel={openHome}
        />
      )}
      {route === 'developer' && <faces.developer onBack={openHome} />}
      {route === 'crm_wizard' && (
        <faces.crm_wizard
          companyKey={readWizardCompanyKey(company)}
          companyName={config.companyName ?? ''}
          onBack={() => setRoute('developer')}
        />
      )}
    </View>
  )
}

/** Never the build's own company: the wizard writes the settings of the one it is given. */
function readWizardCompanyKey({resolvedCompanyKey, routeCompanyKey, config}: ClientCompany): string {
  const keys = [resolvedCompanyKey, routeCompanyKey, config.companyKey]
  return keys.map(key => key?.trim()).find(Boolean) ?? ''
}
