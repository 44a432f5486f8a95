import {useEffect, useEffectEvent} from 'react'
import {readErrorMessage} from '../../config/readErrorMessage'
import {LookReadingCard} from '../look/LookReadingCard'
import {useLookStore} from '../look/lookContext'
import {usePanel} from '../panelContext'
import {updateCompanyMaintenanceMode} from './noticeOperations'
import {PanelNotificationsSection} from './PanelNotificationsSection'

/** The signed-in company's own: nothing of the maintenance reaches its viewers before it is saved. */
export function PanelNoticesPage() {
  const {company, onCompanyUpdated, readCompanyAnew, unsavedMaintenance, setUnsavedMaintenance} = usePanel()
  const {themeForm, isLoaded, patchTheme, readLookAnew, saveMaintenanceScreen} = useLookStore()
  const isInMaintenance = Boolean(company.maintenanceModeActive)
  const isShownOn = unsavedMaintenance ?? isInMaintenance

  const readAnew = useEffectEvent(() => {
    void readCompanyAnew()
    void readLookAnew()
  })
  // A switch that was turned back says nothing about what others make of it later.
  const forgetTurnedBack = useEffectEvent(() =>
    setUnsavedMaintenance(now => (now === isInMaintenance ? null : now)),
  )
  useEffect(() => {
    readAnew()
    return () => forgetTurnedBack()
  }, [])

  const saveMaintenance = async () => {
    let isSwitched = false
    const switchFirst = async () => {
      // Left as it was it isn't sent: the platform's operator may have turned it since.
      if (isShownOn !== isInMaintenance) {
        const saved = await updateCompanyMaintenanceMode(company.id, isShownOn)
        if (!saved) throw new Error('No se pudo guardar')
        onCompanyUpdated(saved)
        isSwitched = true
      }
      setUnsavedMaintenance(now => (now === unsavedMaintenance ? null : now))
    }
    await saveMaintenanceScreen(switchFirst).catch(error => {
      if (!isSwitched) throw error
      const state = isShownOn ? 'activo' : 'desactivado'
      throw new Error(
        `El mantenimiento ya quedó ${state}, pero su pantalla no se guardó. ${readErrorMessage(error)}`,
      )
    })
    const newest = await readCompanyAnew()
    return newest?.maintenanceModeActive ?? isShownOn
  }

  return (
    <>
      {!isLoaded && <LookReadingCard />}
      <PanelNotificationsSection
        {...{company, themeForm, patchTheme, saveMaintenance}}
        companyKey={company.companyToken?.trim() || company.clientKey?.trim() || ''}
        maintenanceModeActive={isShownOn}
        setMaintenanceModeActive={setUnsavedMaintenance}
      />
    </>
  )
}
