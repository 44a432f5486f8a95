/*
 * Opens a page from the client's menu and returns once a first-level heading that begins with the
 * section's Spanish label is visible.
 */
import type {Page} from '@playwright/test'
import {expect} from './test'

const menuPages = {settings: 'Ajustes', screens: 'Pantallas', notifications: 'Notificaciones'}

export async function openMenuPage(page: Page, section: keyof typeof menuPages) {
  await page.getByRole('button', {name: /^Menú/}).click()
  await page.getByRole('menu').getByRole('button', {name: menuPages[section]}).click()
  await expect(
    page.getByRole('heading', {name: new RegExp(`^${menuPages[section]}`), level: 1}),
  ).toBeVisible()
}
