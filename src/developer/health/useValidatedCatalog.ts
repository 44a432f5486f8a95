import {fetchDeveloperPlaybackTransports} from '../../session/fetchDeveloperPlaybackTransports'
import {useServerData} from '../../ui/console/serverData'
import {useCompanyState} from '../useCompanyState'

/** Whether a company's apps show only the streams that were published as working. */
export function useValidatedCatalog(companyKey: string) {
  const {data, isSuccess, isFetching} = useServerData(
    companyKey,
    ['validatedCatalog'],
    async () => (await fetchDeveloperPlaybackTransports(companyKey)).useValidatedCatalog,
    {isEnabled: companyKey !== ''},
  )
  const [{switched}, change] = useCompanyState<{switched?: boolean}>(companyKey, notSwitched)
  return {
    isValidated: switched ?? (isSuccess && !isFetching && data),
    /** After the backend has accepted it. */
    setIsValidated: (switched: boolean) => change({switched}),
  }
}

const notSwitched = {}
