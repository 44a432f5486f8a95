/*
 * Runs the panel's operations on companies and looks against the local fake backend, without
 * rendering anything. The tests cover what an operation sends, which parts of a record a partial
 * save leaves alone, and whether a refusal comes back as an answer or as a thrown error. The
 * backend is reset before each test, so changes carry over only within one.
 */
import {connectLocalBackend} from '../session/localBackend.fake'
import {
  evaluarAccesoTv,
  getPanelSessionClient,
  loginPanelEmpresa,
  syncPanelTvSources,
  updateChannelLogos,
  updatePanelChannelIntegration,
  updatePanelClientPersonalization,
  updatePanelCompanyProfile,
} from './companyOperations'
import {
  eliminarTemaEmpresa,
  fetchPanelTemaEmpresaFull,
  isTemaCompatError,
  saveGuardarTemaEmpresa,
  updateChannelsPanelLayout,
} from './look/themeOperations'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
beforeEach(async () => {
  await backend.reset()
})
afterAll(() => backend.close())

/**
 * A refused sign-in brings no company, so the caller fails at once instead of going on with an
 * empty id.
 */
async function signIn(username: string) {
  const answer = await loginPanelEmpresa({username, password: 'demo1234'})
  return answer!.company!
}

test('a company signs in and changes its own record', async () => {
  // A wrong password is an answer with `ok: false`, not a rejection.
  expect(await loginPanelEmpresa({username: 'nubera', password: 'no'})).toMatchObject({ok: false})
  const {id} = await signIn('nubera')
  expect(await updatePanelClientPersonalization({id, tema: 'Mar', mensaje: 'Hola'})).toMatchObject({
    tema: 'Mar',
    permitirRadio: false,
  })
  expect(await updatePanelCompanyProfile({id, city: 'Quito'})).toMatchObject({city: 'Quito'})
  expect(await updatePanelChannelIntegration({id, epgUrl: null})).toMatchObject({epgUrl: null})
  // Read anew after three partial saves: the message of the first and the city of the second are
  // both still there.
  expect(await getPanelSessionClient(id)).toMatchObject({city: 'Quito', mensaje: 'Hola', status: 'active'})
  // An id that no company has makes the save reject instead of answering with nothing.
  await expect(updatePanelCompanyProfile({id: 999, city: 'Lima'})).rejects.toThrow(
    'No se pudo guardar el perfil',
  )
  expect(await evaluarAccesoTv('nubera__c1')).toMatchObject({allowed: true})
})

test('a list is synchronised and its channels get logos', async () => {
  // Spaces around the key don't matter. A company without a list address is rejected with the
  // reason.
  expect(await syncPanelTvSources(' nubera__c1 ')).toMatchObject({ok: true})
  await expect(syncPanelTvSources('vacia__c1')).rejects.toThrow('no tiene configurada la URL')
  // An answer with `ok: false` is turned into a rejection, here with the general text.
  await backend.next({on: 'syncTvSources', value: {ok: false, message: ''}})
  await expect(syncPanelTvSources('nubera__c1')).rejects.toThrow('No se pudo sincronizar la lista IPTV')

  const theme = await fetchPanelTemaEmpresaFull('nubera__c1')
  const streamUrl = theme!.channelsCatalog![0].streamUrl!
  // One address is padded with spaces and still finds its channel; the blank one is left out, so 1
  // is counted.
  const updates = [{streamUrl: ` ${streamUrl} `, logoUrl: 'https://a.b/c.png'}, {streamUrl: ' '}]
  expect(await updateChannelLogos('nubera__c1', updates)).toMatchObject({ok: true, updatedCount: 1})
  // With only blank addresses nothing is left to save, which is told in the answer and not thrown.
  expect(await updateChannelLogos('nubera__c1', [{streamUrl: ' '}])).toMatchObject({
    ok: false,
    message: 'No hay portadas para guardar',
  })
})

test('a look is saved in part, and deleted', async () => {
  const before = await fetchPanelTemaEmpresaFull('brumal__c1')
  const saved = await saveGuardarTemaEmpresa({companyKey: 'brumal__c1', footerText: 'Hola'})
  // Only the footer was sent, so the colour must be the one read before.
  expect(saved).toMatchObject({footerText: 'Hola', primaryColor: before!.primaryColor})
  // A company's 50,000 channels would keep a save of one text waiting.
  expect(saved).not.toHaveProperty('channelsCatalog')
  expect(await updateChannelsPanelLayout({companyKey: 'brumal__c1', channelsPanelMinPx: 300})).toMatchObject({
    channelsPanelMinPx: 300,
  })
  // Deleting brings the defaults back: the footer saved above is gone and the background is black.
  expect(await eliminarTemaEmpresa(' brumal__c1 ')).toMatchObject({
    footerText: null,
    backgroundColor: '#000000',
  })
})

test('an older backend is asked for what it knows, and never told that it saved what it cannot', async () => {
  const companyKey = 'antigua__c7'
  // The reading succeeds with the fields this backend has; those it lacks are missing from the
  // answer.
  const read = await fetchPanelTemaEmpresaFull(companyKey)
  expect(read).toHaveProperty('primaryColor')
  expect(read).not.toHaveProperty('playerColor')

  const saved = await saveGuardarTemaEmpresa({
    companyKey,
    footerText: 'Hola',
    logoBackground: true,
    channelsTitle: 'A',
  })
  expect(saved).toMatchObject({footerText: 'Hola', logoBackground: true, channelsTitle: 'A'})
  // This backend can't store the setting, so the save has to fail rather than drop it silently.
  await expect(saveGuardarTemaEmpresa({companyKey, notificationsConfigJson: '{}'})).rejects.toThrow()
})

// Only a 'Cannot query field' message counts here. An unknown argument doesn't, nor does a message
// that merely names a field, as the two rows about `playbackTransport` show.
test.each([
  ['Cannot query field "navigationMode"', true],
  ['Unknown argument "playerUiJson"', false],
  ['playbackTransport is missing', false],
  ['Cannot query field "playbackTransport"', true],
])('%s', (message, isCompat) => expect(isTemaCompatError(new Error(message))).toBe(isCompat))
