import {applyWebVideoWantedVolume, playWebVideoPreferAudio, unmuteWebVideo} from './webVideoVolume'

/**
 * The code under test tells refusals apart by the error's name, not by its message.
 */
const refusal = (name: string) => Object.assign(new Error(name), {name})

/** A browser that refuses sound, or everything, with the given error. */
function makeElement({refuses}: {refuses?: (muted: boolean) => Error | undefined} = {}) {
  const attributes = new Set<string>()
  return {
    volume: 0.3,
    muted: false,
    defaultMuted: false,
    paused: true,
    attributes,
    setAttribute: (name: string) => void attributes.add(name),
    removeAttribute: (name: string) => void attributes.delete(name),
    play: jest.fn(async function play(this: {muted: boolean; paused: boolean}) {
      // Reads muted at the moment of the call, so a retry after muting can get another answer.
      const error = refuses?.(this.muted)
      if (error) throw error
      this.paused = false
    }),
  }
}

// The border of silence belongs to silence: 0.001 is muted. Just above it, 0.01 is raised to the
// floor of 0.05, and 3 is cut to 1.
test.each([
  [0.001, {muted: true, level: 0}],
  [0.01, {muted: false, level: 0.05}],
  [0.5, {muted: false, level: 0.5}],
  [3, {muted: false, level: 1}],
])('a wanted level of %p', (wanted, answer) => {
  const video = makeElement()
  expect(applyWebVideoWantedVolume(video, wanted)).toEqual(answer)
  // All switches must agree, the attribute included.
  expect([video.muted, video.defaultMuted, video.attributes.has('muted'), video.volume]).toEqual([
    answer.muted,
    answer.muted,
    answer.muted,
    answer.level,
  ])
})

const noSound = (muted: boolean) => (muted ? undefined : refusal('NotAllowedError'))

// The last column counts calls of play(). A second one happens only when sound was wanted and the
// refusal was neither an abort nor an unsupported source; wanted silence has nothing quieter to
// fall back to.
test.each([
  ['sound is allowed', 1, undefined, {ok: true, needsUnmute: false}, 1],
  ['only silence is allowed', 1, noSound, {ok: true, needsUnmute: true}, 2],
  ['nothing is allowed', 1, () => refusal('NotAllowedError'), {ok: false, needsUnmute: false}, 2],
  ['silence was wanted and refused', 0, () => refusal('NotAllowedError'), {ok: false, needsUnmute: false}, 1],
  ['a pause came in between', 1, () => refusal('AbortError'), {ok: false, needsUnmute: false}, 1],
])('starting when %s', async (_, level, refuses, answer, starts) => {
  const video = makeElement({refuses})
  expect(await playWebVideoPreferAudio(video, level)).toEqual(answer)
  expect(video.play).toHaveBeenCalledTimes(starts)
})

test('without an element there is nothing to hear', async () => {
  expect(applyWebVideoWantedVolume(null)).toEqual({muted: true, level: 0})
  expect(unmuteWebVideo(null)).toBe(false)
  expect(await playWebVideoPreferAudio(null)).toEqual({ok: false, needsUnmute: false})
})
