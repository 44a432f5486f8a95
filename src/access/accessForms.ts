// One chunk of its own: most homes open without a login.
export {TvScreenSelector} from './selection/TvScreenSelector'
export {TvLoginForm} from './TvLoginForm'
