import {View} from 'react-native'
import {DeveloperLoginGate} from '../developer/DeveloperLoginGate'
import {ApiCrmWizard} from '../panel/crm/ApiCrmWizard'
import {Panel} from '../panel/Panel'
import {pushPagePath} from '../platform/pageAddress'
import type {WebRoute} from '../session/webRoute'
import {getShellRootStyle} from '../ui/useShellLayout'
import {saveCompanySettings} from './saveCompanySettings'
import type {ClientCompany} from './useClientCompany'

type BackOfficeProps = {route: Exclude<WebRoute, 'home'>; company: ClientCompany}

/**
 * The rooms behind the television, each filling the window. All are imported here and none asks for code of its own
 * later: the bundler puts what two such pieces share into the first bundle, which every viewer loads.
 */
export function BackOffice({route, company}: BackOfficeProps) {
  const {config, setRoute} = company
  // The path goes with the face: the browser's back button asks it which one to show.
  const openFace = (face: WebRoute, path: string) => () => {
    setRoute(face)
    pushPagePath(path)
  }
  const openHome = openFace('home', '/')
  const openConsole = openFace('developer', '/developer')
  return (
    <View style={getShellRootStyle()}>
      {route === 'panel' && (
        <Panel
          config={config}
          onSave={settings => company.setConfig(saveCompanySettings(settings, company))}
          onCancel={openHome}
        />
      )}
      {route === 'developer' && <DeveloperLoginGate onBack={openHome} />}
      {route === 'crm_wizard' && (
        // Whoever knows a company's public key could read its inbound key there.
        <DeveloperLoginGate onBack={openConsole}>
          <ApiCrmWizard
            companyKey={readWizardCompanyKey(company)}
            companyName={config.companyName ?? ''}
            onBack={openConsole}
          />
        </DeveloperLoginGate>
      )}
    </View>
  )
}

/** Never the build's own company: the wizard writes the settings of the one it is given. */
function readWizardCompanyKey({resolvedCompanyKey, routeCompanyKey, config}: ClientCompany): string {
  const keys = [resolvedCompanyKey, routeCompanyKey, config.companyKey]
  return keys.map(key => key?.trim()).find(Boolean) ?? ''
}
