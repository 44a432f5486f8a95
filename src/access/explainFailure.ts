import {readMessage} from '../session/loadCompanyHome'

/** Does the work. Answers what the user reads about its failure; empty when there was none. */
export async function explainFailure(work: () => Promise<unknown>, otherwise: string): Promise<string> {
  try {
    await work()
    return ''
  } catch (failure) {
    return readMessage(failure) || otherwise
  }
}
