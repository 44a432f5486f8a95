import {useState} from 'react'
import {Text} from 'react-native'
import {keepEdits} from '../../panel/look/keepEdits'
import {mapTemaEmpresaToThemeForm, patchThemeForm, type ThemePatch} from '../../panel/look/themeForm'
import {fetchPanelLook, saveGuardarTemaEmpresa} from '../../panel/look/themeOperations'
import {PanelNotificationsSection} from '../../panel/notices/PanelNotificationsSection'
import type {TemaEmpresa} from '../../theme/homeTheme'
import {
  type NotificationsConfigForm,
  parseNotificationsConfigJson,
  serializeNotificationsConfigJson,
} from '../../theme/notificationsConfig'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {type Client, fetchClientById, updateClient} from '../api/companies'
import {styles} from '../developerTheme'

/** Belongs to one company: late answers about another find nothing of it here. */
export function CompanyNotices({company, theme}: {company: Client; theme: TemaEmpresa | null}) {
  const [themeForm, setThemeForm] = useState(() =>
    mapTemaEmpresaToThemeForm({...theme, logoUrl: theme?.logoUrl || company.logoUrl}),
  )
  const [savedScreen, setSavedScreen] = useState(themeForm.notificationsConfig)
  const patchTheme = (patch: ThemePatch) => setThemeForm(form => patchThemeForm(form, patch))
  const [isInMaintenance, setIsInMaintenance] = useState(Boolean(company.maintenanceModeActive))
  const switching = useServerChange('', updateClient, ['companies'])
  const {tellFailure} = useTellUser()
  const companyKey = company.companyToken || company.clientKey || ''

  const switchMaintenance = async (maintenanceModeActive: boolean) => {
    setIsInMaintenance(maintenanceModeActive)
    try {
      await switching.send({id: company.id, maintenanceModeActive})
    } catch (error) {
      setIsInMaintenance(!maintenanceModeActive)
      tellFailure('updateClient', error, 'No se pudo cambiar el modo mantenimiento')
    }
  }

  const saveMaintenance = async () => {
    const typed = themeForm.notificationsConfig
    const saved = await saveScreen(companyKey.trim(), savedScreen, typed)
    setSavedScreen(saved)
    // What was typed meanwhile stays.
    setThemeForm(form => ({...form, notificationsConfig: keepEdits(saved, typed, form.notificationsConfig)}))
    // The company's own staff may have turned the switch since; so may the operator, while this was saved.
    const newest = await fetchClientById(company.id).catch(() => null)
    const isOn = newest ? Boolean(newest.maintenanceModeActive) : isInMaintenance
    setIsInMaintenance(now => (now === isInMaintenance ? isOn : now))
    return isOn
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

/** What the company's own staff changed since stays. */
async function saveScreen(
  companyKey: string,
  before: NotificationsConfigForm,
  typed: NotificationsConfigForm,
) {
  const look = await fetchPanelLook(companyKey)
  const screen = keepEdits(parseNotificationsConfigJson(look?.notificationsConfigJson), before, typed)
  const notificationsConfigJson = serializeNotificationsConfigJson(screen)
  const saved = await saveGuardarTemaEmpresa({companyKey, notificationsConfigJson})
  if (!saved) throw new Error('No se pudo guardar')
  return parseNotificationsConfigJson(saved.notificationsConfigJson ?? notificationsConfigJson)
}
