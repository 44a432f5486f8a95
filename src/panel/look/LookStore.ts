import {log} from '../../config/log'
import {resolvePanelCompanyKey} from '../../config/resolvePanelCompanyKey'
import type {ShownPage} from '../../platform/PageFrame.types'
import type {HomeTheme, ModuleSwitches, TemaEmpresa} from '../../theme/homeTheme'
import {listOversizedImages} from '../../theme/listOversizedImages'
import {isRecord} from '../../theme/readValue'
import {clearThemeDraftForCompany, readPersistedTheme, writePersistedTheme} from '../../theme/themeStorage'
import {askFirst} from '../../ui/askFirst'
import type {TellUser} from '../../ui/console/tellUser'
import {type Client, updatePanelClientPersonalization} from '../companyOperations'
import {takeTurns} from '../takeTurns'
import {
  editLook,
  isFieldEdited,
  knowsCatalog,
  type LookChange,
  type LookState,
  listFieldsToSave,
  resetLook,
  startLook,
  takeDeletedLook,
  takeEditedBefore,
  takeFailedLoad,
  takeListRows,
  takeLoadedLook,
  takeSavedLook,
  takeSavedName,
} from './lookState'
import {preparePanelLogoForSave} from './panelLogo'
import {readReconnectDelay} from './readReconnectDelay'
import {sendThemeDraft} from './sendThemeDraft'
import {
  type ThemeFieldName,
  type ThemeForm,
  type ThemePatch,
  themeFieldNames,
  writeThemeForm,
} from './themeForm'
import {
  joinThemeLabels,
  makeThemeLabel,
  normalizeThemeLabel,
  readPanelThemeLabels,
  writePanelThemeLabels,
} from './themeLabels'
import {
  eliminarTemaEmpresa,
  fetchPanelLook,
  fetchPanelTemaEmpresaFull,
  saveGuardarTemaEmpresa,
} from './themeOperations'

/** What the application keeps of a saved look in its own settings. */
export type SavedPersonalization = Record<keyof ModuleSwitches, boolean> & {
  tema: string
  mensaje: string
  streamReconnectDelaySec: number
  companyKey: string
  companyToken: string | null
  claveEmpresa: string | null
}

export type LookHost = {
  company: Client
  user: TellUser
  /** As typed. */
  streamReconnectDelaySecStr: string
  onCompanyUpdated: (fields: Partial<Client>) => void
  onSave: (saved: SavedPersonalization) => void
  refreshGeoStatus: (companyKey: string) => Promise<unknown>
}

export type LookView = LookState & {
  /** The whole look is being saved or deleted. */
  loading: boolean
  /** Whether the look with its catalog is as the server had it when it was last asked for; `again`: it still shows. */
  reading: 'underWay' | 'again' | 'done' | 'failed'
}

/** A draft may hold whole pictures: it isn't written anew for each key of a fast typist. */
const DRAFT_REST_MS = 80

const NOT_SAVED = 'No se pudo guardar en base de datos'
const OTHER_LOOK =
  'La personalización había cambiado desde otro equipo o pestaña, así que no se eliminó. Revise cómo está ahora y, si hace falta, vuelva a pulsar.'
const STILL_LOADING = 'Aún se está cargando la configuración desde el servidor.'

/** What stood there when a save was pressed: what is typed while it waits may be half a word. */
type PressedSave = {state: LookState}

/** One company's look while it is signed in: carries out what `lookState` decides. */
export class LookStore {
  #host: LookHost
  #view: LookView
  #pressed = new Set<PressedSave>()
  #listeners = new Set<() => void>()
  #isOpen = true
  #loadsUnderWay = 0
  #preview: ShownPage | null = null
  #draftTimer: ReturnType<typeof setTimeout> | undefined

  constructor(host: LookHost) {
    this.#host = host
    this.#view = {...startLook(host.company), loading: false, reading: 'underWay'}
  }

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }
  getView = () => this.#view
  setHost = (host: LookHost) => {
    const isRenamed = host.company.tema !== this.#host.company.tema
    this.#host = host
    if (isRenamed) this.#learn(state => takeSavedName(state, state.baseline.tema, host.company))
  }

  /** Answers the function that closes the panel. */
  start = () => {
    this.#isOpen = true
    // A page that was closed together with its preview left a draft behind.
    if (!this.#preview) clearThemeDraftForCompany(this.#host.company)
    this.readMissing()
    return () => {
      this.#isOpen = false
    }
  }

  /** Does nothing once the look and its catalog are here or on their way. */
  readMissing = () => {
    if (this.#view.reading !== 'done' || !knowsCatalog(this.#view)) this.readAnew()
  }
  /** For whoever opens a page of channels: others may have changed them since. */
  readAnew = () => {
    this.#show({reading: 'underWay'})
    if (!this.#loadsUnderWay) void this.loadThemeSummary()
  }
  /** The same for every other page: a save would have to wait for the catalog. Answers whether it worked. */
  readLookAnew = async (): Promise<boolean> => {
    if (this.#loadsUnderWay) return true
    if (!knowsCatalog(this.#view)) return this.loadThemeSummary()
    try {
      await this.#inTurn(() => this.#readLook())
      return true
    } catch (error) {
      log.error('readLookAnew error', error)
      return false
    }
  }

  /** The frame in which the web app shows what isn't saved yet. The draft is kept only as long as the frame. */
  previewIframeRef = (frame: ShownPage | null) => {
    this.#preview = frame
    clearThemeDraftForCompany(this.#host.company)
    this.#sendDraft()
  }
  /** The page in the frame may have read the draft before this panel had the look. */
  onPreviewIframeLoad = () => this.#sendDraft()

  edit = (change: LookChange) => this.#show(editLook(this.#view, change))
  patchTheme = (themeForm: ThemePatch) => this.edit({themeForm})

  /** Reads the look anew and answers whether that worked. What isn't saved yet stays. */
  loadThemeSummary = async (): Promise<boolean> => {
    this.#loadsUnderWay++
    const isShown = this.#view.reading === 'done' || this.#view.reading === 'again'
    this.#show({reading: isShown ? 'again' : 'underWay'})
    const isRead = await this.#inTurn(async () => {
      try {
        await this.#readAll()
        return true
      } catch (error) {
        log.error('loadThemeSummary error', error)
        const companyKey = this.#companyKey()
        const labels = readPanelThemeLabels(companyKey)
        this.#show(takeFailedLoad(this.#view, readPersistedTheme(companyKey), labels))
        return false
      }
    })
    this.#loadsUnderWay--
    if (!this.#loadsUnderWay)
      this.#show({reading: isRead || this.#view.reading === 'again' ? 'done' : 'failed'})
    return isRead
  }

  async #readAll() {
    const companyKey = this.#companyKey()
    const look = await fetchPanelTemaEmpresaFull(companyKey)
    this.#takeLook(look, readPersistedTheme(companyKey))
  }

  async #readLook() {
    const look = await fetchPanelLook(this.#companyKey())
    this.#takeLook(look, look && this.#view.temaActual)
  }

  #takeLook(look: TemaEmpresa | null, known: HomeTheme | null) {
    const labels = readPanelThemeLabels(this.#companyKey())
    this.#learn(state => takeLoadedLook(state, look, known, labels))
  }

  /** Saves the whole look. */
  handleSubmit = () => this.#submit()

  /** The same, with the rows that the categories' page shows of the company's list. */
  saveCategories = () =>
    this.#submit(async ({state}) => {
      if (takeListRows(state) === state) return
      // Another list may have been synchronised since, or a colleague have chosen the rows.
      await this.#readAll()
      this.#learn(takeListRows)
    })

  async #submit(prepare?: (pressed: PressedSave) => Promise<void>) {
    if (this.#view.loading) return
    if (!this.#view.isLoaded) return this.#askToWait()
    const delaySec = readReconnectDelay(this.#host.streamReconnectDelaySecStr)
    await this.#whileLoading('save panel error', NOT_SAVED, async pressed => {
      await prepare?.(pressed)
      if (!(await this.#fitPictures(pressed))) return
      await this.#save(pressed.state, delaySec)
      this.#host.user.tell('Guardado', 'Se actualizo la personalizacion de la empresa')
    })
  }

  /**
   * Where it wasn't touched it isn't sent: a colleague may have changed it since. Fails with a text for the user.
   * `sendFirst` is what the same press sends before it.
   */
  saveMaintenanceScreen = (sendFirst?: () => Promise<void>) =>
    this.#fromPress(async pressed => {
      await sendFirst?.()
      if (isFieldEdited(pressed.state, 'notificationsConfig'))
        await this.#saveField('notificationsConfig', 'No se pudo guardar', pressed)
    })

  /** Saves one field at once and by itself. */
  #saveField = async (name: ThemeFieldName, failure: string, pressed: PressedSave) => {
    if (!this.#view.isLoaded) {
      this.readMissing()
      throw new Error(STILL_LOADING)
    }
    await this.#inTurn(() => this.#sendFields(() => [name], failure, pressed.state))
  }

  persistPanelLogoUrl = (logoUrl: string | null) => {
    this.patchTheme({logoUrl})
    return this.#fromPress(async pressed => {
      await this.#fitLogo(pressed)
      await this.#saveField('logoUrl', 'No se pudo guardar el logo', pressed)
    })
  }

  handleBorrarPersonalizacion = () => {
    const remove = () =>
      this.#whileLoading(
        'borrar personalizacion error',
        'No se pudo borrar la personalización',
        async pressed => {
          const shown = JSON.stringify(this.#view.baseline.themeForm)
          await this.#readLook()
          if (shown !== JSON.stringify(this.#view.baseline.themeForm)) throw new Error(OTHER_LOOK)
          const answer = await eliminarTemaEmpresa(this.#companyKey())
          if (!answer) throw new Error('El servidor no devolvió datos del tema')
          this.#show(takeDeletedLook(this.#view, pressed.state.edited, answer))
          this.#keepCopy()
          clearThemeDraftForCompany(this.#host.company)
          this.#host.user.tell(
            'Listo',
            'Personalización eliminada. La vista previa muestra el tema por defecto.',
          )
        },
      )
    askFirst(
      'Eliminar personalización',
      'Se eliminará el tema guardado en el servidor (colores, textos, logo y cabecera) y la app usará valores por defecto. Los canales y la lista IPTV no se borran.',
      'Borrar',
      remove,
    )
  }

  resetPersonalizationFromSaved = () => {
    if (!this.#view.isLoaded && !this.#view.temaActual) return this.#askToWait()
    const reset = () => {
      this.#show(resetLook(this.#view))
      sendThemeDraft(this.#host.company, this.#view.edited, this.#preview)
    }
    askFirst(
      '¿Restablecer cambios?',
      'Se descartan los ajustes hechos en esta pantalla que no haya guardado todavía con «Guardar personalización». Volverá a la última copia cargada del servidor.',
      'Restablecer',
      reset,
    )
  }

  async #fitLogo(pressed: PressedSave) {
    const {logoUrl} = pressed.state.edited.themeForm
    const fitting = await preparePanelLogoForSave(logoUrl)
    if (this.#view.edited.themeForm.logoUrl === logoUrl) this.patchTheme({logoUrl: fitting})
    pressed.state = editLook(pressed.state, {themeForm: {logoUrl: fitting}})
  }

  /** False when one is too long: every writer would leave it out without a word. */
  async #fitPictures(pressed: PressedSave): Promise<boolean> {
    if (listFieldsToSave(pressed.state).includes('logoUrl')) await this.#fitLogo(pressed)
    const {edited, baseline} = pressed.state
    const touched = themeFieldNames.filter(
      name => name !== 'notificationsConfig' && edited.themeForm[name] !== baseline.themeForm[name],
    )
    if (!listOversizedImages(pickFields(pressed.state, touched)).length) return true
    this.#host.user.tell('Archivo demasiado grande', 'Use una imagen más pequeña o pegue una URL https.')
    return false
  }

  async #save(begun: LookState, streamReconnectDelaySec: number) {
    const {company} = this.#host
    const {themeForm} = begun.edited
    const tema = chooseLabel(begun.edited.tema, themeForm.appName)
    if (this.#view.edited.tema === begun.edited.tema) this.edit({tema})
    const saved = await updatePanelClientPersonalization({
      id: company.id,
      ...(tema !== begun.baseline.tema && {tema}),
      ...(isFieldEdited(begun, 'welcomeText') && {mensaje: themeForm.welcomeText.trim() || null}),
    })
    if (!saved) throw new Error('No se pudo guardar')
    if (this.#host.user.isSignedIn()) this.#host.onCompanyUpdated(saved)

    await this.#sendFields(listFieldsToSave, NOT_SAVED, begun)
    this.#show(takeSavedName(this.#view, tema, saved))

    const companyKey = this.#companyKey()
    const {baseline, temaActual} = this.#view
    const labels = [
      baseline.tema,
      baseline.themeForm.appName,
      makeThemeLabel(temaActual?.appName, temaActual?.updatedAt),
    ]
    this.#show({temasDisponibles: joinThemeLabels(...this.#view.temasDisponibles, ...labels)})
    writePanelThemeLabels(companyKey, [...readPanelThemeLabels(companyKey), ...labels])
    clearThemeDraftForCompany(company)
    if (!this.#host.user.isSignedIn()) return
    this.#host.onSave({
      tema: baseline.tema,
      mensaje: baseline.themeForm.welcomeText,
      permitirTvEnVivo: Boolean(saved.permitirTvEnVivo),
      permitirSeries: Boolean(saved.permitirSeries),
      permitirPeliculas: Boolean(saved.permitirPeliculas),
      permitirRadio: Boolean(saved.permitirRadio),
      streamReconnectDelaySec,
      companyKey,
      companyToken: company.companyToken?.trim() || null,
      claveEmpresa: (company.claveEmpresa || company.clientKey)?.trim() || null,
    })
    if (this.#isOpen) await this.#host.refreshGeoStatus(companyKey)
  }

  async #sendFields(
    listNames: (state: LookState) => readonly ThemeFieldName[],
    failure: string,
    begun: LookState,
  ) {
    // A block is sent with all its fields, also those that a colleague changed since.
    if (Object.values(pickFields(begun, listNames(begun))).some(isRecord)) await this.#readLook()
    const asked = takeEditedBefore(this.#view, begun)
    const names = listNames(asked)
    if (!names.length) return
    const sent = pickFields(asked, names)
    const input = writeThemeForm(asked.edited.themeForm, names)
    const answer = await saveGuardarTemaEmpresa({...input, companyKey: this.#companyKey()})
    if (!answer) throw new Error(failure)
    this.#learn(state => takeSavedLook(state, sent, {...input, ...answer}))
    this.#keepCopy()
  }

  #companyKey = () => resolvePanelCompanyKey(this.#host.company)

  /** Equal to the server's, so that an older backend's gaps are filled from it. */
  #keepCopy() {
    const {companyToken, clientKey} = this.#host.company
    for (const key of new Set([companyToken, clientKey])) writePersistedTheme(key, this.#view.temaActual)
  }

  #askToWait() {
    this.readMissing()
    this.#host.user.tell('Espere un momento', STILL_LOADING)
  }

  /** What is learned while the save waits is learned for it, too. */
  async #fromPress(save: (pressed: PressedSave) => Promise<void>) {
    const pressed = {state: this.#view}
    this.#pressed.add(pressed)
    try {
      await save(pressed)
    } finally {
      this.#pressed.delete(pressed)
    }
  }

  async #whileLoading(name: string, failure: string, task: (pressed: PressedSave) => Promise<void>) {
    if (!this.#isOpen || this.#view.loading) return
    this.#show({loading: true})
    try {
      await this.#fromPress(pressed => this.#inTurn(() => task(pressed)))
    } catch (error) {
      this.#host.user.tellFailure(name, error, failure)
    }
    this.#show({loading: false})
  }

  /**
   * One request about the look at a time: each starts from what the one before it left. Whoever leaves the panel during a
   * save and comes back reads what it saved.
   */
  #inTurn<Answer>(task: () => Promise<Answer>): Promise<Answer> {
    return takeTurns(`look ${this.#host.company.id}`, task)
  }

  #sendDraft() {
    clearTimeout(this.#draftTimer)
    if (this.#preview && this.#view.isLoaded)
      sendThemeDraft(this.#host.company, this.#view.edited, this.#preview)
  }

  #learn(take: (state: LookState) => LookState) {
    for (const pressed of this.#pressed) pressed.state = take(pressed.state)
    this.#show(take(this.#view))
  }

  #show(change: Partial<LookView>) {
    const {edited} = this.#view
    this.#view = {...this.#view, ...change}
    if (this.#preview && edited !== this.#view.edited) {
      clearTimeout(this.#draftTimer)
      this.#draftTimer = setTimeout(() => this.#sendDraft(), DRAFT_REST_MS)
    }
    for (const listener of this.#listeners) listener()
  }
}

function pickFields({edited}: LookState, names: readonly ThemeFieldName[]): Partial<ThemeForm> {
  return Object.fromEntries(names.map(name => [name, edited.themeForm[name]]))
}

function chooseLabel(tema: string, appName: string): string {
  const label = normalizeThemeLabel(tema)
  return label && !/^default$/i.test(label) ? label : makeThemeLabel(appName)
}
