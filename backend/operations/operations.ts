import {homeOperations} from './home'

/** Answers of the schema's operations. One that is missing here answers that it isn't built yet. */
export const operations = {...homeOperations}
