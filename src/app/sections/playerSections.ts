// One chunk: what two chunks share would be loaded with the first page, and these share the player or the search's page.
export {GlobalAppSearchModal as GlobalSearch} from '../../home/GlobalAppSearchModal'
export {LiveSection} from './LiveSection'
export {MovieSection, SeriesSection} from './TitleSections'
