/** Fetches a script player once. One that doesn't arrive is a failure of the network, and is asked for again. */
export function loadPlayerCode<Code>(load: () => Promise<Code>): () => Promise<Code> {
  let loading: Promise<Code> | undefined
  return async () => {
    loading ??= load()
    try {
      return await loading
    } catch (cause) {
      loading = undefined
      throw new Error('Failed to connect', {cause})
    }
  }
}
