import {AuthConfig} from './AuthConfig'
import {usePanel} from './panelContext'

export function PanelAuthConfigSection() {
  const {company, navigation} = usePanel()
  return company.clientKey ? (
    <AuthConfig clientKey={company.clientKey} onClose={() => navigation.open('dashboard')} />
  ) : null
}
