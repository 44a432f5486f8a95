import type {ResponsiveTier} from './getResponsiveMetrics'

/** Marks a page with its tier, for the page's own style sheet. A device has no page. */
export function applyWebResponsiveDocument(tier: ResponsiveTier): void {
  globalThis.document?.documentElement?.setAttribute('data-tier', tier)
}
