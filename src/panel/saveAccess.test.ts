/*
 * Checks what `mergeAccess` sends when a press meets access settings that may have changed since
 * the page showed them.
 */
import {mergeAccess} from './saveAccess'

/**
 * Both lists are off unless named, so `access('whitelist')` is the mode with neither list on.
 */
const access = (authMode: string, whitelistEnabled = false, blacklistEnabled = false) => ({
  authMode,
  whitelistEnabled,
  blacklistEnabled,
})
const whitelistOff = {whitelistEnabled: false}
const blacklistOff = {blacklistEnabled: false}
const both = access('whitelist', true, true)
const allowed = access('whitelist', true)
const blocked = access('whitelist', false, true)
const neither = access('whitelist')
const capitals = access('WHITELIST', true, true)

// The columns after the name are what the page showed, what was pressed, the newest settings and
// what is sent, where null stands for nothing. In «a list off, the other one is off too» the page
// showed both lists on. Switching the blacklist off should leave the whitelist, but that is
// already off in the newest settings, so no list would be left and the press is dropped. In the
// first row the page itself promised that outcome, so it is sent.
test.each([
  // Nobody else is at work.
  ['both lists are switched off by intent', allowed, whitelistOff, allowed, neither],
  ['a mode switches the lists off', both, {authMode: 'open'}, both, access('open')],
  [
    'the lists’ mode',
    access('open'),
    {authMode: 'whitelist', whitelistEnabled: true},
    access('open'),
    allowed,
  ],
  ['a list, where the server names its mode in capitals', both, whitelistOff, capitals, blocked],
  ['the first mode', null, {authMode: 'login'}, null, access('login')],
  // A colleague was, since the page was read.
  ['a list off, the mode is another', allowed, whitelistOff, access('login'), null],
  ['a list on, everybody may get in', blocked, {whitelistEnabled: true}, access('open'), null],
  ['a list off, the other one is off too', both, blacklistOff, blocked, null],
  ['a list off that is off already', both, whitelistOff, blocked, blocked],
  ['a list off, the other one is on', allowed, whitelistOff, both, blocked],
  ['a list on, the other one is off', allowed, {blacklistEnabled: true}, neither, blocked],
  ['a mode over one not seen', access('login'), {authMode: 'open'}, allowed, null],
  ['a mode that is set already', access('open'), {authMode: 'open'}, access('login'), null],
  ['the same of the lists', allowed, {authMode: 'whitelist', whitelistEnabled: true}, blocked, blocked],
])('%s', (_, shown, pressed, newest, sent) => expect(mergeAccess(shown, pressed, newest)).toEqual(sent))
