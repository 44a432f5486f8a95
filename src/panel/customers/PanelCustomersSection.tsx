import {usePanel} from '../panelContext'
import {CustomerRegistryPanel} from './CustomerRegistryPanel'

export function PanelCustomersSection() {
  const {company, navigation} = usePanel()
  return <CustomerRegistryPanel {...{company}} mode="list" onClose={() => navigation.open('dashboard')} />
}
