import type {Page} from '@playwright/test'
import {expect, test} from './test'

// The panel's pages of services, live connections and the company's profile.

async function openPanel(page: Page, username = 'nubera', password = 'demo1234') {
  await page.setViewportSize({width: 1440, height: 900})
  await page.goto('/panel')
  await page.getByLabel('Usuario', {exact: true}).fill(username)
  await page.getByLabel('Contraseña', {exact: true}).fill(password)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', {name: 'Centro de monitoreo'})).toBeVisible()
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', {name, exact: true})

/** Reads an alert and answers it. */
async function answer(page: Page, title: string, text: string, label = 'OK') {
  const alert = page.getByRole('alertdialog', {name: title})
  await expect(alert).toContainText(text)
  await alert.getByRole('button', {name: label}).click()
}

test('a new service is made once, changed, and offered to a customer', async ({page, backend}) => {
  await openPanel(page)
  await button(page, 'Servicios').click()
  await button(page, '+ Nuevo servicio').click()
  await page.getByLabel('Nombre del servicio').fill(' Fibra Hogar ')
  await page.getByRole('radio', {name: '2', exact: true}).click()

  await backend.next({on: 'addCompanyService', value: null})
  await button(page, 'Crear servicio').click()
  await answer(page, 'Error', 'No se pudo guardar el servicio')
  await expect(page.getByLabel('Nombre del servicio')).toHaveValue(' Fibra Hogar ')

  await backend.next({on: 'addCompanyService', delayMs: 1000})
  await button(page, 'Crear servicio').dblclick()
  await answer(page, 'Creado', 'Servicio registrado en el catálogo.')
  await expect(page.getByRole('heading', {name: 'Catálogo de servicios (4)'})).toBeVisible()

  await button(page, 'Editar Fibra Hogar').click()
  await page.getByRole('radio', {name: '4', exact: true}).click()
  await button(page, 'Guardar cambios').click()
  await answer(page, 'Guardado', 'Servicio actualizado correctamente.')
  await button(page, 'Eliminar Internet').click()
  await answer(page, 'Eliminar servicio', '¿Desactivar «Internet» del catálogo?', 'Eliminar')
  await expect(page.getByText('Hasta 7 pant./cliente (1 de cada servicio)')).toBeVisible()

  await button(page, 'Clientes').click()
  await page.getByText('Ana Robles').click()
  await page.getByRole('tab', {name: 'Acceso TV'}).click()
  await button(page, '+ Crear servicio adicional').click()
  const choice = page.getByRole('radiogroup', {name: 'Servicio'})
  await expect(choice.getByRole('radio')).toHaveText([
    'IPTV (3 pant./servicio)',
    'Fibra Hogar (4 pant./servicio)',
  ])
  await choice.getByRole('radio', {name: /Fibra Hogar/}).click()
  await button(page, 'Agregar servicio').click()
  await answer(page, 'Servicio agregado', 'Fibra Hogar: 1 servicio · 3 → 7 pantallas.')
})
