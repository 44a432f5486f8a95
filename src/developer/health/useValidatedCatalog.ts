import {fetchDeveloperPlaybackTransports} from '../../session/fetchDeveloperPlaybackTransports'
import {useServerData, useShowSaved} from '../../ui/console/serverData'

/** Whether a company's apps show only the streams that were published as working. */
export function useValidatedCatalog(companyKey: string) {
  const {data, isSuccess, isFetchedAfterMount} = useServerData(
    companyKey,
    ['validatedCatalog'],
    async () => (await fetchDeveloperPlaybackTransports(companyKey)).useValidatedCatalog,
    {isEnabled: companyKey !== ''},
  )
  const showSaved = useShowSaved(companyKey)
  return {
    isValidated: isSuccess && isFetchedAfterMount && data,
    /** After the backend has accepted it. */
    setIsValidated: (isOn: boolean) => showSaved(['validatedCatalog'], () => isOn),
  }
}
