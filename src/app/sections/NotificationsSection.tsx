/*
 * Hands the company and the viewer's session to the notices page, with 'OPEN' as the access type
 * until bootstrap data is there; going back opens the launcher.
 */
import {LauncherNotificationsSection} from '../../access/notices/LauncherNotificationsSection'
import type {SectionProps} from '../clientState.types'

export function NotificationsSection({client, sections, viewer}: SectionProps) {
  return (
    <LauncherNotificationsSection
      companyKey={client.companyKey}
      tvJwt={viewer.tvSessionJwt}
      accessAuthType={viewer.companyAccessBootstrap?.authType ?? 'OPEN'}
      onBack={() => sections.setHomeSection('')}
    />
  )
}
