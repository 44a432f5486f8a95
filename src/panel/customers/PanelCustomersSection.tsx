/*
 * Shows the customer registry for the panel's company in list mode, inside a filled card, and goes
 * back to the dashboard when the registry is closed.
 */
import {View} from 'react-native'
import {panelSurface} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {CustomerRegistryPanel} from './CustomerRegistryPanel'

export function PanelCustomersSection() {
  const {company, navigation} = usePanel()
  const {registryCard, registryTabFill} = usePanelStyles()
  return (
    <View style={[registryCard, panelSurface]}>
      <View style={registryTabFill}>
        <CustomerRegistryPanel {...{company}} mode="list" onClose={() => navigation.open('dashboard')} />
      </View>
    </View>
  )
}
