import type {GraphqlError} from '../../config/GraphqlError'
import {requestPanelField} from '../../config/requestField'
import {type ArgumentTypes, type ValuesOf, writeDocument} from '../../config/writeDocument'
import type {TemaEmpresa} from '../../theme/homeTheme'
import {CATALOG_ENTRY, channelsPanelColumns, lookColumns, olderLookColumns} from '../../theme/lookColumns'

/** What a save may send: a field left out keeps its value, null clears it. */
export type ThemeSave = {companyKey: string} & ValuesOf<typeof lookColumns>

const listNames = (types: ArgumentTypes, ...without: string[]) =>
  Object.keys(types)
    .filter(name => !without.includes(name))
    .join(' ')

const WIDTHS = listNames(channelsPanelColumns)
const CATALOG = `channelsCatalog {${CATALOG_ENTRY}}`
const READ = `${listNames(lookColumns)} ${WIDTHS} updatedAt`
/** Without the catalog, which no change of the look touches: a save would take as long as it does. */
const FULL_ANSWER = `companyKey ${READ}`
const OLDER_READ = `${listNames(olderLookColumns, 'playerColor')} ${WIDTHS} updatedAt`
const notTold = [
  'logoBackground',
  'logoAsBackground',
  'logoBackgroundOutside',
  'logoOverlayEnabled',
  'logoBackgroundSize',
]
const OLDER_ANSWER = `companyKey ${listNames(olderLookColumns, ...notTold)} ${WIDTHS} updatedAt`

const companyKeyType = {companyKey: 'String!'}

/** A company's look with its catalog. An older backend doesn't tell every field: what it doesn't know is missing. */
export function fetchPanelTemaEmpresaFull(companyKey: string): Promise<TemaEmpresa | null> {
  return readLook(companyKey, `channelsList ${CATALOG}`, 'channelsList')
}

/** A company's look alone: its catalog may be a thousand times as long. */
export function fetchPanelLook(companyKey: string): Promise<TemaEmpresa | null> {
  return readLook(companyKey)
}

function readLook(companyKey: string, catalog = '', olderCatalog = '') {
  const read = (selection: string) =>
    requestPanelField<TemaEmpresa>(
      'temaEmpresa',
      writeDocument('query', 'temaEmpresa', companyKeyType, selection),
      {variables: {companyKey}},
    )
  return withOlderForm(
    () => read(`${READ} ${catalog}`),
    () => read(`${OLDER_READ} ${olderCatalog}`),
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
    () => save(input, lookColumns, FULL_ANSWER),
    async reason => {
      const known = Object.entries(input).filter(([name]) => name in olderLookColumns)
      if (!known.length) throw reason
      const {companyKey} = input
      const answer = await save({companyKey, ...Object.fromEntries(known)}, olderLookColumns, OLDER_ANSWER)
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

export type ChannelsPanelLayout = ValuesOf<typeof channelsPanelColumns>

export function updateChannelsPanelLayout(input: ChannelsPanelLayout & {companyKey: string}) {
  const types = {...companyKeyType, ...channelsPanelColumns}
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
