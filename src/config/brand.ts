import {resolvePackagedAppName} from './packagedApps'

export const APP_BRAND_NAME = resolvePackagedAppName()

/** Art of the launcher's buttons; radio has none. */
export const LIVE_ART_IMAGE: number = require('../../assets/live_art.png')
export const MOVIE_ART_IMAGE: number = require('../../assets/movie_art.png')
export const SERIES_ART_IMAGE: number = require('../../assets/series_art.png')
