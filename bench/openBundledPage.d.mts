/*
 * Gives TypeScript callers the signature of the JavaScript function that opens a bundled page.
 */
import type {BrowserContext, Page} from '@playwright/test'

export function openBundledPage(
  context: BrowserContext,
  origin: string,
  entry: string,
  hash?: string,
): Promise<Page>
