/** The pages of the personalization; each label is a key of the dictionaries. */
export const PERSONALIZATION_SUB_TABS = [
  {key: 'app', icon: '◆', label: 'panel.nav.personalizationApp'},
  {key: 'categorias', icon: '▤', label: 'panel.nav.personalizationCategories'},
  {key: 'portadas', icon: '▦', label: 'panel.nav.personalizationChannelLogos'},
  {key: 'login', icon: '◇', label: 'panel.nav.personalizationLogin'},
  {key: 'mensajes', icon: '▣', label: 'panel.nav.personalizationMessages'},
] as const

export type PersonalizationSubTab = (typeof PERSONALIZATION_SUB_TABS)[number]['key']

/** The login's editor is only for companies whose viewers sign in. */
export function listSubTabs(hasLoginMode: boolean) {
  return PERSONALIZATION_SUB_TABS.filter(({key}) => key !== 'login' || hasLoginMode)
}

export function resolveSubTab(requested: string, hasLoginMode: boolean): string {
  return requested === 'login' && !hasLoginMode ? 'app' : requested
}
