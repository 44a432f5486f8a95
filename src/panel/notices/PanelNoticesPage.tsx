import {useEffect, useEffectEvent, useState} from 'react'
import {isLostChange} from '../../config/lostChanges'
import {readErrorMessage} from '../../config/readErrorMessage'
import {LookReadingCard} from '../look/LookReadingCard'
import {useLookStore} from '../look/lookContext'
import {usePanel} from '../panelContext'
import {useRenewal} from '../useRenewal'
import {updateCompanyMaintenanceMode} from './noticeOperations'
import {PanelNotificationsSection} from './PanelNotificationsSection'

/** The signed-in company's own: nothing of the maintenance reaches its viewers before it is saved. */
export function PanelNoticesPage() {
  const {company, onCompanyUpdated, readCompanyAnew, unsavedMaintenance, setUnsavedMaintenance} = usePanel()
  const {themeForm, isLoaded, patchTheme, readLookAnew, saveMaintenanceScreen} = useLookStore()
  const isInMaintenance = Boolean(company.maintenanceModeActive)
  const isShownOn = unsavedMaintenance ?? isInMaintenance
  // It was sent, and neither its answer nor the company could be read since.
  const [isSwitchUnknown, setIsSwitchUnknown] = useState(false)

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
  useRenewal(readLookAnew)

  const saveMaintenance = async () => {
    let isSwitched = false
    const switchFirst = async () => {
      // Left as it was it isn't sent: the platform's operator may have turned it since.
      if (isShownOn !== isInMaintenance || isSwitchUnknown) {
        const saved = await switchMaintenance(company.id, isShownOn).catch(async error => {
          setIsSwitchUnknown(!(await readCompanyAnew()))
          throw error
        })
        onCompanyUpdated(saved)
        setIsSwitchUnknown(false)
        isSwitched = true
      }
      setUnsavedMaintenance(now => (now === unsavedMaintenance ? null : now))
    }
    await saveMaintenanceScreen(switchFirst).catch(error => {
      if (!isSwitched) throw error
      const state = `El mantenimiento ya quedó ${isShownOn ? 'activo' : 'desactivado'}`
      const outcome = isLostChange(error) ? '. De su pantalla:' : ', pero su pantalla no se guardó.'
      throw new Error(`${state}${outcome} ${readErrorMessage(error)}`)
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

async function switchMaintenance(id: number, isOn: boolean) {
  const saved = await updateCompanyMaintenanceMode(id, isOn)
  if (!saved) throw new Error('No se pudo guardar')
  return saved
}
