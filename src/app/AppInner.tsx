import {Suspense, useEffect, useState} from 'react'
import {readPageAddress} from '../platform/pageAddress'
import {resolveRouteFromPath} from '../session/webRoute'
import {lazyScreen} from '../ui/lazyScreen'
import {ShellContext} from '../ui/shellContext'
import {useShellLayout} from '../ui/useShellLayout'
import {useClientCompany} from './useClientCompany'
import {usePageRoute} from './usePageRoute'

const TvClient = lazyScreen(async () => (await import('./TvClient')).TvClient)
const BackOffice = lazyScreen(async () => (await import('./BackOffice')).BackOffice)

/** The face's code comes while the first bundle still runs. Resolves once it is here, or can't be had yet. */
export function fetchFaceAhead(): Promise<void> {
  const route = resolveRouteFromPath(readPageAddress()?.pathname ?? '/')
  return (route === 'home' ? TvClient : BackOffice).fetchAhead()
}

/** The route is asked first: who comes to work loads and runs nothing of the television, nor the other way round. */
export function AppInner() {
  const company = useClientCompany()
  const shell = useShellLayout()
  usePageRoute(company)

  const [isFaceAwaited, setIsFaceAwaited] = useState(true)
  useEffect(() => void fetchFaceAhead().then(() => setIsFaceAwaited(false)), [])
  if (isFaceAwaited) return null

  return (
    <ShellContext value={shell}>
      <Suspense>
        {company.route === 'home' ? (
          <TvClient client={company} />
        ) : (
          <BackOffice route={company.route} company={company} />
        )}
      </Suspense>
    </ShellContext>
  )
}
