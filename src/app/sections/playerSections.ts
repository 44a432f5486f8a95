// One chunk: what two chunks share would be loaded with the first page, and these share the player.
export {LiveSection} from './LiveSection'
export {MovieSection, SeriesSection} from './TitleSections'
