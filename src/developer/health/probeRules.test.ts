/*
 * Checks the pure rules behind the health page: which badges a record gives, how problem codecs
 * are counted, how a typed limit is read and what gets published. Nothing is mocked; plain records
 * go in and the results are compared.
 */
import type {HealthProbeJob, HealthProbeRecord} from '../api/operations'
import {listCodecBadges} from './codecBadges'
import {listValidatedCatalog} from './healthVerdicts'
import {countProblemCodecs, readProbeLimit} from './probeJob'

// Each case holds a title, the record and the badges expected, written as tone and text in the
// order shown. The whole record also carries an error, which must not appear beside real data.
test.each<[string, HealthProbeRecord | null | undefined, string[]]>([
  ['no record', undefined, ['grey SIN DATOS FFPROBE']],
  ['only unknowns', {codec_video: 'N/A', fps: ' ', kind: 'null'}, ['grey SIN DATOS FFPROBE']],
  ['only an error', {error_msg: 'x'.repeat(50)}, [`red FFPROBE: ${'x'.repeat(40)}`]],
  [
    'a whole record',
    {
      codec_video: 'hevc',
      codec_audio: 'eac3',
      resolution: '1920x1080',
      fps: '25/1',
      bitrate: '4200 kb/s',
      kind: 'hls',
      perfil: 'Main',
      pix_fmt: 'yuv420p',
      error_msg: 'late',
    },
    [
      'orange V: HEVC',
      'violet A: EAC3',
      'slate 1920x1080',
      'slate 25/1 FPS',
      'slate 4200 kb/s',
      'cyan CONT: HLS',
      'stone Main',
      'stone PIX: YUV420P',
    ],
  ],
  [
    'placeholders of the prober',
    {codec_video: 'h264', codec_audio: 'AC3', fps: '0/0', perfil: 'n/a @ Ln/a', kind: 'HLS'},
    ['green V: H264', 'blue A: AC3', 'grey CONT: HLS'],
  ],
])('badges of %s', (_, probe, badges) => {
  expect(listCodecBadges(probe).map(({text, tone}) => `${tone} ${text}`)).toEqual(badges)
})

test('problem codecs are counted in any case, each once a stream', () => {
  // The second stream matches both problem patterns twice over yet adds one to each count; "eac3"
  // counts because it contains "ac3". The null probe adds nothing, which leaves 2 and 2.
  const results = [
    {codec_video: 'HEVC', codec_audio: 'AC3'},
    {codec_video: 'h265 hevc', codec_audio: 'dolby eac3'},
    {codec_video: 'h264', codec_audio: 'aac'},
    null,
  ].map(probe => ({status: 'ok' as const, probe}))
  expect(countProblemCodecs(results)).toEqual({hevc: 2, dolby: 2})
  expect(countProblemCodecs(undefined)).toEqual({hevc: 0, dolby: 0})
})

// Empty text and "0" both read as 0 and "abc" as NaN, so the usual 1000 steps in. "-3" is a number
// and is raised to 1, "5000" is capped at 2000, and fractions are not rounded.
test.each([
  ['', 1000],
  ['0', 1000],
  ['abc', 1000],
  ['5000', 2000],
  ['-3', 1],
  ['1.5', 1.5],
])('a limit typed as "%s" is %d', (text, limit) => expect(readProbeLimit(text, 1000, 2000)).toBe(limit))

test('what is published: the operator’s word before the probe’s, the mode that played before the usual one', () => {
  const stream = (streamUrl: string, status: 'ok' | 'fail' | 'degraded', codec_video = 'h264') => {
    return {streamUrl, name: streamUrl.toUpperCase(), status, probe: {codec_video}}
  }
  const results = [
    stream('a', 'ok'),
    stream('b', 'ok', 'HEVC'),
    stream('c', 'degraded'),
    stream('d', 'fail'),
    stream('e', 'ok'),
    stream('f', 'ok'),
  ]
  const job = {results, kinds: []} as unknown as HealthProbeJob
  // The verdicts overrule the probe for d and e. Of the played modes, "auto" counts as none, so a
  // gets the mode resolved from its codec, while "Direct " is trimmed and put in lower case. The
  // degraded c has no verdict and is hidden, as only ok is published as playable.
  const {items, kinds} = listValidatedCatalog(job, {d: 'ok', e: 'fail'}, {a: 'auto', d: 'Direct ', f: 'raw'})
  // The job's empty list of kinds falls back to live.
  expect(kinds).toEqual(['live'])
  expect(items.map(({name, verdict, transport}) => `${name} ${verdict} ${transport}`)).toEqual([
    'A ok ts-smart',
    'B ok ts-full',
    'C fail hidden',
    'D ok direct',
    'E fail hidden',
    'F ok raw',
  ])
})
