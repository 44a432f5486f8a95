import {createContext, useContext} from 'react'
import type {ShellLayout} from './useShellLayout'

export const ShellContext = createContext<ShellLayout | null>(null)

/** The window's layout. */
export function useShell(): ShellLayout {
  const shell = useContext(ShellContext)
  if (!shell) throw new Error('useShell needs a ShellContext above it.')
  return shell
}
