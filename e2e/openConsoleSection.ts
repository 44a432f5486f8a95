/*
 * Goes through the sign-in of the developer page to the section whose button bears exactly the
 * given name, without waiting for its content.
 */
import type {Page} from '@playwright/test'
import {visit} from './test'

/** Signs the platform's operator in, on a desk. */
export async function openConsoleSection(page: Page, name: string) {
  await page.setViewportSize({width: 1440, height: 900})
  await visit(page, '/developer')
  await page.getByPlaceholder('Usuario developer').fill('demo')
  await page.getByPlaceholder('Contraseña').fill('demo1234')
  await page.keyboard.press('Enter')
  await page.getByRole('button', {name, exact: true}).click()
}
