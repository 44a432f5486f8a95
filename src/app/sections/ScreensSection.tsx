/*
 * Hands the viewer's session, device and labels to the screens page. Without bootstrap data the
 * access type is 'OPEN', a missing filter label becomes empty, and going back opens the launcher.
 */
import {LauncherScreensSection} from '../../access/screens/LauncherScreensSection'
import type {SectionProps} from '../clientState.types'

export function ScreensSection({client, sections, viewer}: SectionProps) {
  return (
    <LauncherScreensSection
      companyKey={client.companyKey}
      tvJwt={viewer.tvSessionJwt}
      accessAuthType={viewer.companyAccessBootstrap?.authType ?? 'OPEN'}
      tvDeviceId={viewer.tvDeviceId}
      userLabel={viewer.tvUserLabel}
      launcherFilterLabel={viewer.launcherSummary?.authFilterLabel ?? ''}
      onTvLogout={viewer.logOut}
      onBack={() => sections.setHomeSection('')}
    />
  )
}
