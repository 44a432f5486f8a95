/*
 * Runs the look section against a fake local backend to check what a new page colour does to the
 * stored letter colour. Each case saves a text colour, draws the section inside the contexts it
 * reads, changes only the background and saves through the store. The result is read back from the
 * backend, so the whole way from field to stored theme is covered.
 */
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Text} from 'react-native'
import {connectLocalBackend} from '../../session/localBackend.fake'
import {dropAppAlerts, openAppAlerts} from '../../ui/appAlert'
import {ServerDataProvider} from '../../ui/console/serverData'
import {ShellContext} from '../../ui/shellContext'
import {getShellLayout} from '../../ui/useShellLayout'
import {loginPanelEmpresa} from '../companyOperations'
import {LookStoreProvider, useLookStore} from '../look/lookContext'
import {fetchPanelTemaEmpresaFull, saveGuardarTemaEmpresa} from '../look/themeOperations'
import {PanelContext} from '../panelContext'
import {PanelVisualThemeSection} from './PanelVisualThemeSection'

let backend: Awaited<ReturnType<typeof connectLocalBackend>>
beforeAll(async () => {
  backend = await connectLocalBackend()
})
afterAll(() => backend.close())

/**
 * Draws nothing until the store has loaded, so finding «Guardar» also tells the test that the form
 * holds the saved colours and may be edited.
 */
function Save() {
  const {isLoaded, handleSubmit} = useLookStore()
  return isLoaded && <Text onPress={() => void handleSubmit()}>Guardar</Text>
}

test.each([
  ['light letters that nobody chose follow a new page colour', '#EAF2FF', null],
  ['chosen letters stay', '#334455', '#334455'],
])('%s', async (_, before, after) => {
  await backend.reset()
  const company = (await loginPanelEmpresa({username: 'cercana', password: 'demo1234'}))!.company!
  const companyKey = company.clientKey!
  await saveGuardarTemaEmpresa({companyKey, textColor: before})
  await render(
    <ServerDataProvider user="panel">
      <ShellContext value={getShellLayout(1440, 900)}>
        <PanelContext value={{company} as PanelContext}>
          <LookStoreProvider
            {...{company}}
            onCompanyUpdated={() => {}}
            onSave={() => {}}
            refreshGeoStatus={async () => {}}
          >
            <PanelVisualThemeSection />
            <Save />
          </LookStoreProvider>
        </PanelContext>
      </ShellContext>
    </ServerDataProvider>,
  )
  const save = await screen.findByText('Guardar')
  await fireEvent.changeText(screen.getByLabelText('Color de fondo de la pantalla'), '#FFFFFF')
  await fireEvent.press(save)
  await waitFor(() => expect(openAppAlerts.get()).toMatchObject([{title: 'Guardado'}]))
  // An alert left open would meet the next case's wait before its own save had finished.
  dropAppAlerts()
  const saved = await fetchPanelTemaEmpresaFull(companyKey)
  expect(saved).toMatchObject({backgroundColor: '#FFFFFF', textColor: after})
})
