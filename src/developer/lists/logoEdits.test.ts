/*
 * Folds typed logos one by one into a map of edits, then either collects what is to be sent or
 * reads an edit back against a list in which the channel has moved.
 */
import type {CompanyChannel} from '../api/lists'
import {collectLogos, editLogo, noEdits, readLogo} from './logoEdits'

const channel = (number: number, logoUrl: string): CompanyChannel => ({
  ...{number, logoUrl, name: `Canal ${number}`},
  ...{streamUrl: '', groupTitle: '', tvgId: '', streamType: ''},
})

test('only logos that differ from the shown ones are sent, in the list’s order', () => {
  const channels = [channel(1, 'old'), channel(2, 'old'), channel(3, 'old')]
  const typed = [
    [channels[2], 'new'],
    [channels[0], 'other'],
    [channels[1], 'ol'],
    [channels[1], 'old'],
  ] as const
  // Later text for a channel replaces the earlier one: channel 2 goes from 'ol' back to 'old', its
  // shown logo, and drops out. Typed as 3 before 1, the others come out as 1, 3.
  const edits = typed.reduce((edits, [channel, text]) => editLogo(edits, channel, text), noEdits)
  expect(collectLogos(edits, channels).map(({name, logoUrl}) => [name, logoUrl])).toEqual([
    ['Canal 1', 'other'],
    ['Canal 3', 'new'],
  ])
})

test('a logo that is being typed stays with its channel when the list is read anew with another one before it', () => {
  const edits = editLogo(noEdits, channel(1, 'old'), 'new')
  const moved = {...channel(1, 'old'), number: 2}
  expect([channel(7, ''), moved].map(entry => readLogo(edits, entry))).toEqual(['', 'new'])
})
