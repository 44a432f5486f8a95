import {assertGraphql} from '../config/assertGraphql'
import {graphqlRequest} from '../config/graphqlRequest'

export type LauncherNotification = {
  /** Begins with "n-" for a notice that the company published. */
  id: string
  kind?: string | null
  title: string
  subtitle?: string | null
  imageUrl?: string | null
  linkUrl?: string | null
  linkLabel?: string | null
  createdAt?: string | null
  /** The notice's age in the server's words. */
  relativeTime?: string | null
  /** "star", "play", "link", "alert" or another. */
  iconHint?: string | null
  read?: boolean | null
}

export async function fetchLauncherNotifications(
  companyKey: string,
  tvJwt?: string | null,
  limit = 25,
): Promise<LauncherNotification[]> {
  const query = `query ($k: String!, $lim: Int) {
    launcherNotifications(companyKey: $k, limit: $lim) {
      id kind title subtitle imageUrl linkUrl linkLabel createdAt relativeTime iconHint read
    }
  }`
  const response = await graphqlRequest(query, {k: companyKey, lim: limit}, {companyKey, tvJwt})
  const notices = assertGraphql<{launcherNotifications: LauncherNotification[]}>(
    response,
  ).launcherNotifications
  return Array.isArray(notices) ? notices : []
}

/** Clears the company's notices for this user and answers how many there were. */
export async function clearInAppNotifications(companyKey: string, tvJwt?: string | null): Promise<number> {
  const k = companyKey.trim()
  const query = 'mutation ($k: String!) {clearInAppNotifications(companyKey: $k)}'
  const response = await graphqlRequest(query, {k}, {companyKey: k, tvJwt})
  const count = assertGraphql<{clearInAppNotifications: number}>(response).clearInAppNotifications
  return Number(count) || 0
}
