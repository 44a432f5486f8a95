/** What lets a script feed the video element. An iPhone has the managed one alone. */
export function readMediaSource(): typeof MediaSource | undefined {
  const {ManagedMediaSource} = globalThis as {ManagedMediaSource?: typeof MediaSource}
  return ManagedMediaSource ?? globalThis.MediaSource
}
