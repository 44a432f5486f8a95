import type {Page} from '@playwright/test'
import {expect} from './test'

const menuPages = {settings: 'Ajustes', screens: 'Pantallas vinculadas', notifications: 'Notificaciones'}

/** Nothing on the screen leads there yet. */
export async function openMenuPage(page: Page, section: keyof typeof menuPages) {
  await expect(page.getByRole('banner')).toBeVisible()
  await page.evaluate(name => {
    type Fiber = {return?: Fiber; memoizedProps?: {sections?: {setHomeSection?: (section: string) => void}}}
    const banner = document.querySelector('[role=banner], header')
    const key = Object.keys(banner ?? {}).find(own => own.startsWith('__reactFiber$')) ?? ''
    let fiber: Fiber | undefined = (banner as unknown as Record<string, Fiber>)[key]
    while (fiber && !fiber.memoizedProps?.sections?.setHomeSection) fiber = fiber.return
    fiber?.memoizedProps?.sections?.setHomeSection?.(name)
  }, section)
  await expect(page.getByRole('heading', {name: menuPages[section], level: 1})).toBeVisible()
}
