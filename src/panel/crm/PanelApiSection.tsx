/*
 * Embeds the CRM wizard in a panel card for the company in the panel's context, or shows a notice
 * there when the company key is blank.
 */
import {Text} from 'react-native'
import {PanelCard} from '../PanelCard'
import {usePanel, usePanelStyles} from '../panelContext'
import {ApiCrmWizard} from './ApiCrmWizard'

/** The company's own way to its CRM. */
export function PanelApiSection() {
  const {company, companyKey} = usePanel()
  const styles = usePanelStyles()
  const key = companyKey.trim()
  // With || a name of blanks, trimmed to nothing, falls back to the key as a missing one does. If
  // both are blank, the help takes its general wording.
  const name = company.name?.trim() || key
  return (
    <PanelCard
      title="API / CRM"
      help={
        name
          ? `Integración para ${name}: token, URL del CRM, webhooks entrantes y reglas de red/planes.`
          : 'Token, URL del CRM, webhooks y reglas de red/planes para su empresa.'
      }
    >
      {key ? (
        <ApiCrmWizard companyKey={key} companyName={company.name} embedded panelMode />
      ) : (
        <Text style={styles.emptyText}>No hay clave de empresa en la sesión del panel.</Text>
      )}
    </PanelCard>
  )
}
