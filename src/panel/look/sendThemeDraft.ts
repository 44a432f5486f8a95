import type {ShownPage} from '../../platform/PageFrame.types'
import {readPageAddress} from '../../platform/pageAddress'
import {buildPanelThemeDraft} from '../../theme/buildPanelThemeDraft'
import {TOVIX_THEME_DRAFT_MESSAGE} from '../../theme/panelThemeDraft'
import {writeThemeDraftForCompany} from '../../theme/themeStorage'
import type {Client} from '../companyOperations'
import type {Personalization} from './lookState'

/** Shows the company's web app in the panel's frame what isn't saved yet. */
export function sendThemeDraft(
  company: Client,
  {themeForm}: Personalization,
  frame?: ShownPage | null,
): void {
  writeThemeDraftForCompany(company, buildPanelThemeDraft(themeForm, themeForm.welcomeText, company))
  const page = readPageAddress()
  const companyKey = company.companyToken || company.clientKey
  if (page) frame?.contentWindow?.postMessage({type: TOVIX_THEME_DRAFT_MESSAGE, companyKey}, page.origin)
}
