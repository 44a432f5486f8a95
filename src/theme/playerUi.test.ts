/*
 * Checks the player colour block from typed text to resolved colours. The form and JSON tests
 * expect an empty text for what is unset or unreadable, while the resolving tests expect a colour
 * for every key. The last test pins that a theme is copied only when it carries a block.
 */
import {
  createDefaultPlayerUiForm,
  enrichThemeWithPlayerUi,
  mergePlayerUiForm,
  PLAYER_UI_COLOR_KEYS,
  parsePlayerUiJson,
  resolvePlayerUi,
  serializePlayerUiJson,
} from './playerUi'

// The cut keeps 64 characters: the 5 of "rgba(" and 59 of the 95 digits.
test.each([
  ['capitals and three digits stay as typed', ' #ABC ', '#ABC'],
  ['eight digits carry alpha', '#11223344', '#11223344'],
  ['four digits are no colour', '#1234', ''],
  ['a name is no colour of this block', 'red', ''],
  ['digits without their sign are none', '112233', ''],
  ['an rgba text is cut', `rgba(${'1'.repeat(95)}`, `rgba(${'1'.repeat(59)}`],
])('%s', (_, typed, read) => expect(parsePlayerUiJson({stageBg: typed}).stageBg).toBe(read))

test('only the set colours are written, in the order of the keys', () => {
  const form = {...createDefaultPlayerUiForm(), nowBadgeText: '#fff', stageBg: '#000', chromeIcon: 'blue'}
  expect(serializePlayerUiJson(form)).toBe('{"stageBg":"#000","nowBadgeText":"#fff"}')
  // With no valid colour left the result is null, not the text of an empty record.
  expect(serializePlayerUiJson({stageBg: 'blue', chromeIcon: ' '})).toBeNull()
})

test('JSON text beats both forms, also with its empty keys and when it is broken', () => {
  const base = {stageBg: '#111', chromeIcon: '#222'}
  // A word that is no colour clears the base's value, while null leaves it: stageBg goes from #111
  // to empty, chromeIcon stays #222.
  expect(mergePlayerUiForm(null, {stageBg: 'blue', chromeIcon: null}, base)).toMatchObject({
    stageBg: '',
    chromeIcon: '#222',
  })
  // chromeIcon is missing from the text and so ends empty, though form and base both set it.
  expect(mergePlayerUiForm('{"stageBg":"#333"}', {chromeIcon: '#444'}, base)).toMatchObject({
    stageBg: '#333',
    chromeIcon: '',
  })
  expect(mergePlayerUiForm('{broken', {chromeIcon: '#444'}, base)).toEqual(createDefaultPlayerUiForm())
})

// Each row lists just the colours it is about. On a white list the white names are too close to
// their ground and turn #0F172A, while transportIcon keeps its light default on a ground left at
// #111111.
test.each([
  [
    'nothing set',
    {},
    {
      accent: '#f8fafc',
      progressFill: '#f8fafc',
      channelListBg: '#0f172a',
      channelCardBg: 'rgba(15,23,42,0.92)',
      channelCardBgActive: 'rgba(248,250,252,0.22)',
    },
  ],
  [
    'a black accent would hide the progress',
    {primaryColor: '#000000'},
    {progressFill: '#f8fafc', channelCardBorderActive: '#000000', channelCardBgActive: 'rgba(0,0,0,0.22)'},
  ],
  ['the default dark text would hide the names', {textColor: '#111111'}, {channelName: '#E2E8F0'}],
  [
    'white names would be lost on a white list',
    {secondaryColor: '#FFFFFF', textColor: '#FFFFFF'},
    {channelListTitle: '#0F172A', channelName: '#0F172A', channelNameActive: '#0F172A'},
  ],
  [
    'an rgb panel keeps its own alpha',
    {channelsPanelColor: 'rgba(1,2,3,0.5)'},
    {channelCardBg: 'rgba(1,2,3,0.5)'},
  ],
  [
    'a colour name',
    {primaryColor: 'tomato'},
    {accent: 'tomato', channelCardBgActive: 'rgba(255,255,255,0.22)'},
  ],
  ['free text is no colour', {playerColor: 'azul marino', primaryColor: 'ff8800'}, {accent: '#ff8800'}],
  [
    'a light ground that was chosen alone gets a dark sign',
    {playerUiJson: '{"controlButtonBg":"#fff","playButtonBg":"#FFD600"}'},
    {controlButtonIcon: '#0F172A', playButtonIcon: '#0F172A', transportIcon: '#e2e8f0'},
  ],
  [
    'a sign that was chosen stands',
    {playerUiJson: '{"controlButtonBg":"#fff","controlButtonIcon":"#eee"}'},
    {controlButtonIcon: '#eee'},
  ],
  ['an unfinished rgba of the block is none', {playerUiJson: '{"stageBg":"rgba(1,"}'}, {stageBg: '#0A0A0A'}],
])('player colours: %s', (_, theme, colors) => {
  const resolved = resolvePlayerUi(theme)
  expect(resolved).toMatchObject(colors)
  // The key order is pinned too: accent comes last, after the form's keys.
  expect(Object.keys(resolved)).toEqual([...PLAYER_UI_COLOR_KEYS, 'accent'])
  expect(Object.values(resolved).every(Boolean)).toBe(true)
})

test('a theme without the block comes back itself', () => {
  const theme = {playerUiJson: '  ', playerUi: null}
  // toBe asks for the same object, so a fresh copy with equal content would fail.
  expect(enrichThemeWithPlayerUi(theme)).toBe(theme)
  expect(
    enrichThemeWithPlayerUi({playerUiJson: '{"stageBg":"#123"}', playerUi: null}).playerUi,
  ).toMatchObject({
    stageBg: '#123',
  })
})
