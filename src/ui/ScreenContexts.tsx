import type {ComponentProps} from 'react'
import {type HomeLook, LookContext} from '../theme/lookContext'
import {ShellContext} from './shellContext'
import {TVNavigationProvider} from './TVNavigationProvider'
import {getShellLayout, type ShellLayout} from './useShellLayout'

type ScreenContextsProps = ComponentProps<typeof TVNavigationProvider> & {
  shell?: ShellLayout
  look?: HomeLook
}

const phone = getShellLayout(390, 844)
const plainLook: HomeLook = {}

/** What stands above every screen, for tests and galleries that draw a part of one alone. */
export function ScreenContexts({shell = phone, look = plainLook, ...navigation}: ScreenContextsProps) {
  return (
    <ShellContext value={shell}>
      <LookContext value={look}>
        <TVNavigationProvider {...navigation} />
      </LookContext>
    </ShellContext>
  )
}
