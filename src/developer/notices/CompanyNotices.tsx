import {useState} from 'react'
import {Text} from 'react-native'
import {mapTemaEmpresaToThemeForm, patchThemeForm, type ThemePatch} from '../../panel/look/themeForm'
import {saveGuardarTemaEmpresa} from '../../panel/look/themeOperations'
import {PanelNotificationsSection} from '../../panel/notices/PanelNotificationsSection'
import type {TemaEmpresa} from '../../theme/homeTheme'
import {parseNotificationsConfigJson, serializeNotificationsConfigJson} from '../../theme/notificationsConfig'
import {useServerChange, useTellUser} from '../../ui/console/serverData'
import {type Client, updateClient} from '../api/companies'
import {styles} from '../developerTheme'

/** Belongs to one company: late answers about another find nothing of it here. */
export function CompanyNotices({company, theme}: {company: Client; theme: TemaEmpresa | null}) {
  const [themeForm, setThemeForm] = useState(() =>
    mapTemaEmpresaToThemeForm({...theme, logoUrl: theme?.logoUrl || company.logoUrl}),
  )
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
    const sent = themeForm.notificationsConfig
    const saved = await saveScreen(companyKey.trim(), serializeNotificationsConfigJson(sent))
    if (!saved.notificationsConfigJson) return
    const notificationsConfig = parseNotificationsConfigJson(saved.notificationsConfigJson)
    // What was typed meanwhile stays.
    setThemeForm(form => (form.notificationsConfig === sent ? {...form, notificationsConfig} : form))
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

async function saveScreen(companyKey: string, notificationsConfigJson: string) {
  const saved = await saveGuardarTemaEmpresa({companyKey, notificationsConfigJson})
  if (!saved) throw new Error('No se pudo guardar')
  return saved
}
