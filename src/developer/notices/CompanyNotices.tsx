/*
 * Shows one company's notices and maintenance switch, with what is typed laid over what the server
 * holds. It starts from the look it was opened with and moves on to its own reading once that
 * bears another time. Typed fields are merged over the saved ones on each render, and once more
 * over a fresh reading when they are saved. The switch goes its own way: a press shows at once and
 * holds until a new reading tells the state.
 */
import {useState} from 'react'
import {Text} from 'react-native'
import {isLostChange} from '../../config/lostChanges'
import {keepEdits} from '../../panel/look/keepEdits'
import {mapTemaEmpresaToThemeForm} from '../../panel/look/themeForm'
import {fetchPanelLook, saveGuardarTemaEmpresa} from '../../panel/look/themeOperations'
import {PanelNotificationsSection} from '../../panel/notices/PanelNotificationsSection'
import type {TemaEmpresa} from '../../theme/homeTheme'
import {
  type NotificationsConfigForm,
  parseNotificationsConfigJson,
  serializeNotificationsConfigJson,
} from '../../theme/notificationsConfig'
import {useServerChange, useServerData, useTellUser} from '../../ui/console/serverData'
import {type Client, fetchClientById, updateClient} from '../api/companies'
import {styles} from '../developerTheme'

export type CompanyLook = {company: Client; theme: TemaEmpresa | null}

/**
 * The row stands in when the fetch gives null. Without a key in either of them no theme is asked
 * for and theme is null; a failing request rejects the whole reading.
 */
export async function readCompanyLook(row: Client): Promise<CompanyLook> {
  const company = (await fetchClientById(row.id)) ?? row
  const key = company.clientKey || row.clientKey
  return {company, theme: key ? await fetchPanelLook(key) : null}
}

/** Belongs to one company: late answers about another find nothing of it here. */
export function CompanyNotices({opened}: {opened: CompanyLook}) {
  const {id} = opened.company
  const reading = useServerData('', ['companies', 'notices', id], () => readCompanyLook(opened.company))
  const {dataUpdatedAt: readAt} = reading
  // The time of whatever reading is there at mounting, which may be older than opened. It is
  // compared for being different, not later, so a clock that was set back doesn't hide a new
  // reading.
  const [readBefore] = useState(readAt)
  const {company, theme} = reading.data && readAt !== readBefore ? reading.data : opened
  const companyKey = company.companyToken || company.clientKey || ''

  const look = mapTemaEmpresaToThemeForm({...theme, logoUrl: theme?.logoUrl || company.logoUrl})
  const savedScreen = look.notificationsConfig
  // Laid over what is read: the page may stand open while the company's own staff change it.
  const [edit, setEdit] = useState<ScreenEdit | null>(null)
  const screen = edit ? keepEdits(savedScreen, edit.before, edit.typed) : savedScreen
  const themeForm = {...look, notificationsConfig: screen}
  // Each patch starts from the screen as shown, earlier edits included, and takes the latest saved
  // screen as its before.
  const patchTheme = (patch: {notificationsConfig: Partial<NotificationsConfigForm>}) =>
    setEdit({before: savedScreen, typed: {...screen, ...patch.notificationsConfig}})

  // No reading bears the time -1, so until the first press the company's own state counts.
  const [pressed, setPressed] = useState({isOn: false, readAt: -1})
  const switching = useServerChange('', updateClient, ['companies'])
  const {tellFailure} = useTellUser()
  // Also after a lost answer: it may have been switched all the same, and only the next reading tells.
  const isUnread = switching.isChanging() || pressed.readAt === readAt
  const isInMaintenance = isUnread ? pressed.isOn : Boolean(company.maintenanceModeActive)
  const switchMaintenance = (isOn: boolean) => {
    // The object itself identifies the press: a refusal puts the former one back only while no
    // newer press has taken its place.
    const press = {isOn, readAt}
    setPressed(press)
    switching.send({id, maintenanceModeActive: isOn}).catch(error => {
      // What was refused leaves it as it was, also where nothing can be read.
      if (!isLostChange(error)) setPressed(now => (now === press ? pressed : now))
      tellFailure('updateClient', error, 'No se pudo cambiar el modo mantenimiento')
    })
  }

  // The edit goes only after the new reading is in, or the fields would fall back to the old
  // values for a moment. If that reading fails, the edit stays and the state on screen is
  // returned.
  const saveMaintenance = async () => {
    await saveScreen(companyKey.trim(), savedScreen, screen)
    const newest = await reading.refetch()
    if (!newest.isSuccess) return isInMaintenance
    // What was typed meanwhile stays.
    setEdit(now => (now === edit ? null : now && {...now, before: screen}))
    return Boolean(newest.data.company.maintenanceModeActive)
  }

  return (
    <>
      <Text role="heading" style={[styles.clientName, {marginBottom: 12}]}>
        {company.name || company.clientKey}
        {isInMaintenance && ' · Mantenimiento ON'}
      </Text>
      <PanelNotificationsSection
        {...{company, companyKey, themeForm, patchTheme, saveMaintenance}}
        maintenanceModeActive={isInMaintenance}
        setMaintenanceModeActive={switchMaintenance}
        isSwitching={switching.isPending}
      />
    </>
  )
}

type ScreenEdit = Record<'before' | 'typed', NotificationsConfigForm>

/** What the company's own staff changed since stays. */
async function saveScreen(
  companyKey: string,
  before: NotificationsConfigForm,
  typed: NotificationsConfigForm,
) {
  // Read right before writing, so that the merge lies over the server's present text and not over
  // the one this page last saw.
  const look = await fetchPanelLook(companyKey)
  const screen = keepEdits(parseNotificationsConfigJson(look?.notificationsConfigJson), before, typed)
  const notificationsConfigJson = serializeNotificationsConfigJson(screen)
  // A falsy answer becomes an error, which stops saveMaintenance before it drops the edit.
  if (!(await saveGuardarTemaEmpresa({companyKey, notificationsConfigJson}))) {
    throw new Error('No se pudo guardar')
  }
}
