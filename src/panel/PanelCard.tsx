import type {ComponentProps} from 'react'
import {SectionCard} from '../ui/SectionCard'
import {surfaceRaised} from '../ui/surfaces'
import {usePanelStyles} from './panelContext'

/** The card of every section of the panel. */
export function PanelCard(props: Pick<ComponentProps<typeof SectionCard>, CardProp>) {
  return <SectionCard {...props} cardStyle={panelSurface} styles={usePanelStyles()} />
}

type CardProp = 'title' | 'description' | 'help' | 'children'

export const panelSurface = surfaceRaised({
  backgroundColor: '#FFFFFF',
  borderColor: '#e8e8e8',
  borderRadius: 12,
  intensity: 'soft',
})
