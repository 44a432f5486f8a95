import {beTelevision, expect, expectHomeLeft, press, test, visit} from './test'

test('a long maintenance message can be read to its end with the remote', async ({page, backend}) => {
  const message = `${'Cambiamos los equipos de la cabecera. '.repeat(30)}Gracias por su paciencia.`
  const query = `mutation ($json: String) {
    guardarTemaEmpresa(companyKey: "pausa__t1", notificationsConfigJson: $json) {appName}
  }`
  const json = JSON.stringify({maintenanceMessage: message})
  await page.request.post(`${backend.origin}/graphql`, {data: {query, variables: {json}}})

  await beTelevision(page)
  await page.setViewportSize({width: 960, height: 540})
  await visit(page, '/pausa')
  const text = page.getByText('Gracias por su paciencia.')
  await expect(text).toBeVisible()
  const pressDown = async () => {
    await press(page, 'ArrowDown')
    return text.evaluate(element => element.getBoundingClientRect().bottom <= innerHeight)
  }
  await expect.poll(pressDown).toBe(true)
})

test('a company in white with a long name: the clock stays in the window, the remote’s place can be seen', async ({
  page,
  backend,
}) => {
  const query = `mutation {
    guardarTemaEmpresa(companyKey: "brumal__t1", appName: "Compañía Nacional de Televisión por Cable del Norte",
      backgroundColor: "#FFFFFF", secondaryColor: "#FFFFFF", textColor: "#111111") {appName}
  }`
  await page.request.post(`${backend.origin}/graphql`, {data: {query}})
  await page.setViewportSize({width: 390, height: 844})
  await visit(page, '/')
  await expect(page.getByRole('banner').getByText(/^\d+:\d+/)).toBeInViewport({ratio: 1})

  await beTelevision(page)
  await visit(page, '/')
  await page.getByRole('button', {name: 'Canal 1', exact: true}).first().focus()
  const focused = page.getByRole('button', {name: 'Canal 1', exact: true}).first()
  const readEdge = () => focused.evaluate(element => getComputedStyle(element).boxShadow)
  await expect.poll(readEdge).toMatch(/^rgba\(2, 6, 15/)
})

test('a large logo in the sidebar leaves the modules their room in a low window', async ({page, backend}) => {
  const query = `mutation {
    guardarTemaEmpresa(companyKey: "brumal__t1", navigationMode: "left", logoSize: 400) {appName}
  }`
  await page.request.post(`${backend.origin}/graphql`, {data: {query}})
  await page.setViewportSize({width: 844, height: 390})
  await visit(page, '/')
  const modules = page.getByRole('navigation')
  await expect(modules.getByRole('button', {name: 'Inicio'})).toBeInViewport({ratio: 1})
  await modules.getByRole('button', {name: 'Radio'}).click()
  await expectHomeLeft(page)
})
