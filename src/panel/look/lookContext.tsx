import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react'
import {useTellUser} from '../../ui/console/serverData'
import {type LookHost, LookStore} from './LookStore'
import {knowsCatalog} from './lookState'
import {readReconnectDelay} from './readReconnectDelay'

type LookStoreProviderProps = Omit<LookHost, 'user' | 'streamReconnectDelaySecStr'> & {
  /** As the application keeps it. */
  streamReconnectDelaySec?: number
  children: ReactNode
}

type PanelLook = {
  store: LookStore
  company: LookHost['company']
  streamReconnectDelaySecStr: string
  setStreamReconnectDelaySecStr: (typed: string) => void
}

const LookStoreContext = createContext<PanelLook | null>(null)

/** The signed-in company's look. Another company gets a store of its own: late answers find only theirs. */
export function LookStoreProvider(props: LookStoreProviderProps) {
  return <CompanyLook key={props.company.id} {...props} />
}

function CompanyLook({streamReconnectDelaySec = 30, children, ...input}: LookStoreProviderProps) {
  const [typedDelay, setTypedDelay] = useState({typed: '', over: -1})
  // What was typed while a former number was being saved stays.
  const isTyped =
    typedDelay.over === streamReconnectDelaySec ||
    (typedDelay.over !== -1 && readReconnectDelay(typedDelay.typed) !== streamReconnectDelaySec)
  const streamReconnectDelaySecStr = isTyped ? typedDelay.typed : String(streamReconnectDelaySec)
  const host = {...input, user: useTellUser(), streamReconnectDelaySecStr}
  const [store] = useState(() => new LookStore(host))
  useLayoutEffect(() => store.setHost(host))
  useEffect(() => store.start(), [store])

  const setStreamReconnectDelaySecStr = (typed: string) =>
    setTypedDelay({typed, over: streamReconnectDelaySec})
  const look = {store, company: input.company, streamReconnectDelaySecStr, setStreamReconnectDelaySecStr}
  return <LookStoreContext value={look}>{children}</LookStoreContext>
}

/** What the editors read and change. They patch the form; saving is the store's. */
export function useLookStore() {
  const look = useContext(LookStoreContext)
  if (!look) throw new Error('useLookStore must be used within LookStoreProvider')
  const {store, ...rest} = look
  const view = useSyncExternalStore(store.subscribe, store.getView, store.getView)
  const {edited, temaActual, temasDisponibles, isLoaded, reading, loading} = view
  return {
    ...rest,
    ...edited,
    temaActual,
    temasDisponibles,
    isLoaded,
    isCatalogKnown: knowsCatalog(view),
    reading,
    readMissing: store.readMissing,
    readAnew: store.readAnew,
    readLookAnew: store.readLookAnew,
    loading,
    patchTheme: store.patchTheme,
    setTema: (tema: string) => store.edit({tema}),
    handleSubmit: store.handleSubmit,
    saveCategories: store.saveCategories,
    saveMaintenanceScreen: store.saveMaintenanceScreen,
    onLogoPersist: store.persistPanelLogoUrl,
    onBorrarPersonalizacion: store.handleBorrarPersonalizacion,
    onResetPersonalization: store.resetPersonalizationFromSaved,
    onCatalogSynced: store.loadThemeSummary,
    /** The newest, for whoever waited for it. */
    readCatalog: () => store.getView().temaActual?.channelsCatalog,
    previewIframeRef: store.previewIframeRef,
    onPreviewIframeLoad: store.onPreviewIframeLoad,
  }
}
