import {LookReadingCard} from '../look/LookReadingCard'
import {useLookStore} from '../look/lookContext'
import {usePanel} from '../panelContext'
import {updateCompanyMaintenanceMode} from './noticeOperations'
import {PanelNotificationsSection} from './PanelNotificationsSection'

/** The signed-in company's own: nothing of the maintenance reaches its viewers before it is saved. */
export function PanelNoticesPage() {
  const {company, onCompanyUpdated, unsavedMaintenance, setUnsavedMaintenance} = usePanel()
  const {themeForm, isLoaded, patchTheme, saveMaintenanceScreen} = useLookStore()

  const saveMaintenance = async () => {
    // Left alone it isn't sent: the platform's operator may have turned it since.
    if (unsavedMaintenance !== null) {
      const saved = await updateCompanyMaintenanceMode(company.id, unsavedMaintenance)
      if (!saved) throw new Error('No se pudo guardar')
      onCompanyUpdated(saved)
      setUnsavedMaintenance(now => (now === unsavedMaintenance ? null : now))
    }
    await saveMaintenanceScreen()
  }

  return (
    <>
      {!isLoaded && <LookReadingCard />}
      <PanelNotificationsSection
        {...{company, themeForm, patchTheme, saveMaintenance}}
        companyKey={company.companyToken?.trim() || company.clientKey?.trim() || ''}
        maintenanceModeActive={unsavedMaintenance ?? Boolean(company.maintenanceModeActive)}
        setMaintenanceModeActive={setUnsavedMaintenance}
      />
    </>
  )
}
