import {requestField} from '../config/requestField'
import type {CatalogChannel} from '../theme/catalogTypes'

const DEFAULT_TIMEOUT_MS = 45_000

const seriesEpisodesQuery = `query ($companyKey: String!, $seriesTitle: String!) {
  companySeriesEpisodes(companyKey: $companyKey, seriesTitle: $seriesTitle) {
    name streamUrl tvgId streamType groupTitle tvgLogo logoUrl
  }
}`

/** All episodes that the backend knows of a series, in its order; none when it can't be asked. */
export async function fetchCompanySeriesEpisodes(
  companyKey: string,
  seriesTitle: string,
  {timeoutMs}: {timeoutMs?: number} = {},
): Promise<CatalogChannel[]> {
  const variables = {companyKey: companyKey.trim(), seriesTitle: seriesTitle.trim()}
  if (!variables.companyKey || !variables.seriesTitle) return []
  const options = {
    variables,
    companyKey: variables.companyKey,
    timeoutMs: Number(timeoutMs) || DEFAULT_TIMEOUT_MS,
  }
  try {
    const episodes = await requestField<CatalogChannel[]>(
      'companySeriesEpisodes',
      seriesEpisodesQuery,
      options,
    )
    return Array.isArray(episodes) ? episodes.filter(episode => episode?.streamUrl?.trim()) : []
  } catch {
    return []
  }
}
