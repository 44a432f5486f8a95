import type {GraphqlError} from '../../config/GraphqlError'
import {requestPanelField} from '../../config/requestField'
import {type ArgumentTypes, writeDocument} from '../../config/writeDocument'
import type {TemaEmpresa} from '../../theme/homeTheme'

const olderArguments = {
  appName: 'String',
  welcomeText: 'String',
  secondaryText: 'String',
  primaryColor: 'String',
  playerColor: 'String',
  secondaryColor: 'String',
  channelsPanelColor: 'String',
  backgroundColor: 'String',
  textColor: 'String',
  showBorders: 'Boolean',
  borderRadius: 'Int',
  logoUrl: 'String',
  logoSize: 'Int',
  logoPosition: 'String',
  logoBackground: 'Boolean',
  logoAsBackground: 'Boolean',
  logoBackgroundOutside: 'Boolean',
  logoOverlayEnabled: 'Boolean',
  logoBackgroundSize: 'Int',
  headerText: 'String',
  footerText: 'String',
  headerShowLogo: 'Boolean',
  headerShowClock: 'Boolean',
  headerShowDate: 'Boolean',
  launcherModulesJson: 'String',
} as const

const newerArguments = {
  channelsEnabled: 'Boolean',
  channelsPosition: 'String',
  channelsTitle: 'String',
  headerHidePageName: 'Boolean',
  liveCategoriesJson: 'String',
  navigationMode: 'String',
  sidebarBgColor: 'String',
  sidebarTextColor: 'String',
  loginThemeJson: 'String',
  accessScreensJson: 'String',
  notificationsConfigJson: 'String',
  splashThemeJson: 'String',
  playerUiJson: 'String',
} as const

/** What a save may send: a field left out keeps its value, null clears it. */
export type ThemeSave = {companyKey: string} & Partial<
  Pick<TemaEmpresa, keyof typeof olderArguments | keyof typeof newerArguments>
>

const allArguments: ArgumentTypes = {...olderArguments, ...newerArguments}
const listNames = (types: ArgumentTypes, ...without: string[]) =>
  Object.keys(types)
    .filter(name => !without.includes(name))
    .join(' ')

const WIDTHS = 'channelsPanelWidthPct channelsPanelMinPx channelsPanelMaxPx'
const CATALOG = 'channelsCatalog {name streamUrl tvgId streamType groupTitle tvgLogo logoUrl}'
const FULL_ANSWER = `companyKey ${listNames(allArguments)} ${WIDTHS} ${CATALOG} updatedAt`
const FULL_READ = `${listNames(allArguments)} ${WIDTHS} channelsList ${CATALOG} updatedAt`
const OLDER_READ = `${listNames(olderArguments, 'playerColor')} ${WIDTHS} channelsList updatedAt`
const notTold = [
  'logoBackground',
  'logoAsBackground',
  'logoBackgroundOutside',
  'logoOverlayEnabled',
  'logoBackgroundSize',
]
const OLDER_ANSWER = `companyKey ${listNames(olderArguments, ...notTold)} ${WIDTHS} updatedAt`

const companyKeyType = {companyKey: 'String!'}

/** A company's look with its catalog. An older backend doesn't tell every field: what it doesn't know is missing. */
export function fetchPanelTemaEmpresaFull(companyKey: string): Promise<TemaEmpresa | null> {
  const read = (selection: string) =>
    requestPanelField<TemaEmpresa>(
      'temaEmpresa',
      writeDocument('query', 'temaEmpresa', companyKeyType, selection),
      {variables: {companyKey}},
    )
  return withOlderForm(
    () => read(FULL_READ),
    () => read(OLDER_READ),
  )
}

/** The saved look; what an older backend doesn't tell back is as it was sent. */
export function saveGuardarTemaEmpresa(input: ThemeSave): Promise<TemaEmpresa | null> {
  const save = (variables: object, types: ArgumentTypes, selection: string) =>
    requestPanelField<TemaEmpresa>(
      'guardarTemaEmpresa',
      writeDocument('mutation GuardarTema', 'guardarTemaEmpresa', {...companyKeyType, ...types}, selection),
      {variables: {...variables}},
    )
  return withOlderForm(
    () => save(input, allArguments, FULL_ANSWER),
    async reason => {
      const known = Object.entries(input).filter(([name]) => !(name in newerArguments))
      const hasChange = known.some(([name]) => name in olderArguments)
      if (!hasChange) throw reason
      const answer = await save(Object.fromEntries(known), olderArguments, OLDER_ANSWER)
      return answer && {...input, ...answer}
    },
  )
}

/** Answers the look that the company has afterwards. */
export function eliminarTemaEmpresa(companyKey: string): Promise<TemaEmpresa | null> {
  return requestPanelField(
    'eliminarTemaEmpresa',
    writeDocument('mutation EliminarTemaEmpresa', 'eliminarTemaEmpresa', companyKeyType, FULL_ANSWER),
    {variables: {companyKey: companyKey.trim()}},
  )
}

export type ChannelsPanelLayout = Pick<
  TemaEmpresa,
  'channelsPanelWidthPct' | 'channelsPanelMinPx' | 'channelsPanelMaxPx'
>

export function updateChannelsPanelLayout(input: ChannelsPanelLayout & {companyKey: string}) {
  const types = {
    ...companyKeyType,
    channelsPanelWidthPct: 'Int',
    channelsPanelMinPx: 'Int',
    channelsPanelMaxPx: 'Int',
  }
  const document = writeDocument('mutation', 'updateChannelsPanelLayout', types, `companyKey ${WIDTHS}`)
  return requestPanelField<ChannelsPanelLayout>('updateChannelsPanelLayout', document, {variables: input})
}

async function withOlderForm<Answer>(
  ask: () => Promise<Answer>,
  askOlder: (reason: unknown) => Promise<Answer>,
): Promise<Answer> {
  try {
    return await ask()
  } catch (error) {
    if (!isTemaCompatError(error)) throw error
    return askOlder(error)
  }
}

const newerNames =
  /navigationmode|sidebarbgcolor|sidebartextcolor|channelsenabled|channelsposition|channelstitle|loginthemejson|accessscreensjson|headerhidepagename|livecategoriesjson|header_hide_page_name/

/** Whether an older backend refused a field of the look that it doesn't have. */
export function isTemaCompatError(error: unknown): boolean {
  const {message = '', graphqlMessage = ''} = (error ?? {}) as Partial<GraphqlError>
  const text = `${message} ${graphqlMessage} ${error}`.toLowerCase()
  return newerNames.test(text) || (text.includes('playbacktransport') && text.includes('cannot query field'))
}
