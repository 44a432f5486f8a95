import {channelStreamKey} from '../catalog/channelStreamKey'
import {resolveCatalogEntryKind} from '../catalog/inferContentCategory'
import {LOGO_FIRST, pickCoverUrl} from '../catalog/pickCoverUrl'
import {sortChannelsByName} from '../catalog/sortChannelsByName'
import {pickCoveredTitles} from '../catalog/titleCards'
import type {ModulePreviewRows} from '../home/homeHero'
import type {CatalogChannel} from '../theme/catalogTypes'

const ROW_LENGTH = 10
const LIVE_SAMPLE = 220

/** The launcher's rows, whatever the order of the list: 3,000 channels at its head hide no film. */
export function buildModulePreviewRows(catalog: CatalogChannel[], apiBase?: string): ModulePreviewRows {
  const channels = sortChannelsByName(sampleLive(catalog)).slice(0, ROW_LENGTH)
  return {
    topViewed: channels.map((channel, index) => ({
      key: channelStreamKey(channel) || `${index}`,
      title: channel.name?.trim() || 'Canal',
      channel,
      logo: pickCoverUrl(LOGO_FIRST, apiBase, channel),
    })),
    topMovies: pickCoveredTitles('movie', catalog, ROW_LENGTH),
    topSeries: pickCoveredTitles('series', catalog, ROW_LENGTH),
  }
}

function sampleLive(catalog: CatalogChannel[]) {
  const sample: CatalogChannel[] = []
  for (const entry of catalog) {
    if (entry && resolveCatalogEntryKind(entry) === 'live') sample.push(entry)
    if (sample.length === LIVE_SAMPLE) break
  }
  return sample
}
