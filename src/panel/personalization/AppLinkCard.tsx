/*
 * Shows the web address that opens the viewers' application for this company, built from the
 * company in the look's store.
 */
import {resolveTovixWebAppOrigin} from '../../config/resolveApiBase'
import {FormRows} from '../../ui/form/FormRows'
import type {FormField} from '../../ui/form/formField.types'
import type {Client} from '../companyOperations'
import {useLookStore} from '../look/lookContext'
import {PanelCard} from '../PanelCard'

/**
 * A field of kind 'value', whose `onChange` below does nothing.
 */
const fields: FormField<{url: string}>[] = [{name: 'url', kind: 'value', label: 'URL (web)'}]

export function AppLinkCard() {
  const {company} = useLookStore()
  return (
    <PanelCard
      title="Enlace de tu app TV"
      help="Este es el enlace directo para abrir la app de esta empresa."
    >
      <FormRows fields={fields} values={{url: buildAppLink(company)}} onChange={() => {}} />
    </PanelCard>
  )
}

function buildAppLink({companyToken, clientKey}: Client): string {
  // The token wins over the client key, and a blank one counts as missing. The result is encoded,
  // as it goes into a query.
  const companyKey = companyToken?.trim() || clientKey?.trim() || ''
  return `${resolveTovixWebAppOrigin()}/?companyKey=${encodeURIComponent(companyKey)}`
}
