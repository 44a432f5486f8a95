import {beTelevision, expect, press, test} from './test'

test('a long maintenance message can be read to its end with the remote', async ({page, backend}) => {
  const message = `${'Cambiamos los equipos de la cabecera. '.repeat(30)}Gracias por su paciencia.`
  const query = `mutation ($json: String) {
    guardarTemaEmpresa(companyKey: "pausa__t1", notificationsConfigJson: $json) {appName}
  }`
  const json = JSON.stringify({maintenanceMessage: message})
  await page.request.post(`${backend.origin}/graphql`, {data: {query, variables: {json}}})

  await beTelevision(page)
  await page.setViewportSize({width: 960, height: 540})
  await page.goto('/pausa')
  const text = page.getByText('Gracias por su paciencia.')
  await expect(text).toBeVisible()
  const pressDown = async () => {
    await press(page, 'ArrowDown')
    return text.evaluate(element => element.getBoundingClientRect().bottom <= innerHeight)
  }
  await expect.poll(pressDown).toBe(true)
})
