import type {HomeTheme, ModuleSwitches} from './homeTheme'

/** Type of the message that tells a preview frame that its company's draft has changed. */
export const TOVIX_THEME_DRAFT_MESSAGE = 'TOVIX_THEME_DRAFT_UPDATE'

/** An unsaved theme in the shape that the client reads. Its readers take `_panelPreviewModules` out first. */
export type PanelThemeDraft = HomeTheme & {_panelPreviewModules?: {[Key in keyof ModuleSwitches]-?: boolean}}
