import {fetchWithTimeout, readTextWithTimeout} from '../../config/fetchWithTimeout'
import {stripTrailingSlashes} from '../../config/normalizeApiBase'
import {resolveApiBase} from '../../config/resolveApiBase'
import {asText} from '../../theme/readValue'

export type CrmRestAnswer = Record<string, unknown>

/** Only a good answer counts: a web server's own page is none, whatever it says. */
export async function crmRestPost<Answer extends object = CrmRestAnswer>(
  companyKey: string,
  path: string,
  body: object,
  timeoutMs = 25_000,
): Promise<Answer> {
  const url = stripTrailingSlashes(resolveApiBase(companyKey)) + path
  const headers = {'Content-Type': 'application/json', Accept: 'application/json'}
  const response = await fetchWithTimeout(
    url,
    {method: 'POST', headers, body: JSON.stringify(body), credentials: 'omit'},
    timeoutMs,
  )
  const answer = readRecord(await readTextWithTimeout(response, timeoutMs))
  const {status} = response
  if (status === 408 || status === 504) throw new Error(`Gateway timeout (${status})`)
  if (!response.ok || !answer) throw new Error(asText(answer?.error) || `Error ${status}`)
  return answer as Answer
}

function readRecord(text: string): CrmRestAnswer | null {
  try {
    const answer: unknown = JSON.parse(text)
    return answer && typeof answer === 'object' ? (answer as CrmRestAnswer) : null
  } catch {
    return null
  }
}
