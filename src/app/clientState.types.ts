import type {OnPersonalListSaved} from '../access/settings/usePersonalPlaylists'
import type {HomeStyles} from '../home/homeStyles'
import type {ShellFrame} from './resolveShellFrame'
import type {ClientCompany} from './useClientCompany'
import type {CompanyHome} from './useCompanyHome'
import type {HomePlayback} from './useHomePlayback'
import type {HomeSections} from './useHomeSections'
import type {LiveChannelControl} from './useLiveChannelControl'
import type {SelectedTitles} from './useSelectedTitles'
import type {ShellCatalog} from './useShellCatalog'
import type {ViewerAccess} from './useViewerAccess'

/** What the television's client knows and can do. Layout, look and steering come from their contexts. */
export type ClientState = {
  client: ClientCompany
  home: CompanyHome
  frame: ShellFrame
  sections: HomeSections
  shellCatalog: ShellCatalog
  live: LiveChannelControl
  titles: SelectedTitles
  viewer: ViewerAccess
  playback: HomePlayback
  onPersonalListSaved: OnPersonalListSaved
}

/** Each section's file in `sections/` hands its screen what that needs of this. */
export type SectionProps = ClientState & {styles: HomeStyles}
