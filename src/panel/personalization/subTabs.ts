/*
 * Lists the sub-tabs of the personalization page in their order, and leaves out the login's where
 * it doesn't apply.
 */
import type {OfficeTextKey} from '../../ui/console/useOfficeI18n'

export type PersonalizationSubTab = 'app' | 'categorias' | 'portadas' | 'login' | 'mensajes'

export type SubTab = {
  key: PersonalizationSubTab
  icon: string
  /**
   * A key for the office's translations, not the text itself.
   */
  label: OfficeTextKey
}

export const PERSONALIZATION_SUB_TABS: readonly SubTab[] = [
  {key: 'app', icon: '◆', label: 'panel.nav.personalizationApp'},
  {key: 'categorias', icon: '▤', label: 'panel.nav.personalizationCategories'},
  {key: 'portadas', icon: '▦', label: 'panel.nav.personalizationChannelLogos'},
  {key: 'login', icon: '◇', label: 'panel.nav.personalizationLogin'},
  {key: 'mensajes', icon: '▣', label: 'panel.nav.personalizationMessages'},
]

/** The login's editor is only for companies whose viewers sign in. */
export function listSubTabs(hasLoginMode: boolean) {
  // Without a login mode this gives app, categorias, portadas and mensajes, in that order.
  // `filter` makes a new array, so the shared list stays whole.
  return PERSONALIZATION_SUB_TABS.filter(({key}) => key !== 'login' || hasLoginMode)
}
