/*
 * Draws the account button of the panel and the dropdown it opens. One piece of state, `place`, is
 * both the open flag and the dropdown's position: a press measures the button in the window and
 * stores the result, and null means closed. The entries are rebuilt on each render from the
 * sections handed in, two outside links and the logout.
 */
import {useRef, useState} from 'react'
import {Modal, Pressable, Text, View} from 'react-native'
import {PLATFORM_DOCS_URL, PLATFORM_SUPPORT_EMAIL} from '../config/appEnvironment'
import {openLink} from '../platform/openLink'
import type {ConsoleSection} from '../ui/console/console.types'
import {type OfficeTextKey, useOfficeI18n} from '../ui/console/useOfficeI18n'
import {useShell} from '../ui/shellContext'
import {useBackStep} from '../ui/useBackStep'
import {getInitials} from './getInitials'
import {usePanel, usePanelStyles} from './panelContext'

/**
 * Subject and body are percent-encoded already, because they sit in the query of a mailto address,
 * where a raw space or "&" would spoil the value.
 */
const SUPPORT_MAIL = `mailto:${PLATFORM_SUPPORT_EMAIL}?subject=Soporte%20Panel%20TOVIX&body=Describa%20aqui%20el%20inconveniente%20tecnico:`

type PanelUserMenuProps = {
  /** Where the menu may lead. */
  sections: readonly ConsoleSection[]
}

export function PanelUserMenu({sections}: PanelUserMenuProps) {
  const {t} = useOfficeI18n()
  const styles = usePanelStyles()
  const {company, navigation, logoutPanel} = usePanel()
  const {width} = useShell()
  const trigger = useRef<View>(null)
  const [place, setPlace] = useState<{top: number; right: number} | null>(null)
  const close = () => setPlace(null)
  useBackStep(close, {isOpen: place !== null})
  // The dropdown hangs in window coordinates, 44 below the button's top, with the right edges
  // aligned. In a window 1200 wide, a button at x 1000 and 160 wide gives right 40; one that ends
  // at 1196 would give 4, which is raised to 8.
  const open = () =>
    trigger.current?.measureInWindow((x, y, triggerWidth) =>
      setPlace({top: y + 44, right: Math.max(8, width - x - triggerWidth)}),
    )

  const pages = [
    {label: 'panel.userMenu.profile', key: 'perfil'},
    {label: 'panel.userMenu.settings', key: 'acceso_tv'},
  ] as const
  // A page is offered only if `sections` holds its key, so the menu can't lead to a page the panel
  // doesn't list.
  const items: {label: OfficeTextKey; act: () => void; isDanger?: boolean}[] = [
    ...pages
      .filter(({key}) => sections.some(section => section.key === key))
      .map(({label, key}) => ({label, act: () => navigation.open(key)})),
    {label: 'panel.userMenu.docs', act: () => openLink(PLATFORM_DOCS_URL)},
    {label: 'panel.userMenu.support', act: () => openLink(SUPPORT_MAIL)},
    {label: 'panel.userMenu.logout', act: logoutPanel, isDanger: true},
  ]
  // `||` rather than `??`, so that an empty name also gives way to the username, and that to
  // "Panel".
  const name = company.name || company.panelUsername || 'Panel'
  return (
    <View style={styles.panelUserMenuWrap}>
      <Pressable
        ref={trigger}
        role="button"
        aria-label={name}
        aria-haspopup="menu"
        aria-expanded={!!place}
        onPress={open}
        style={styles.panelUserMenuTrigger}
      >
        <View style={styles.panelUserAvatar}>
          <Text style={styles.panelUserAvatarText}>{getInitials(name)}</Text>
        </View>
        <View style={styles.panelUserTextWrap}>
          <Text numberOfLines={1} style={styles.panelUserName}>
            {name}
          </Text>
          <Text style={styles.panelUserSub}>Cuenta panel</Text>
        </View>
        <Text aria-hidden style={styles.panelUserChevron}>
          {place ? '▲' : '▼'}
        </Text>
      </Pressable>
      <Modal transparent visible={!!place} onRequestClose={close}>
        <Pressable role="button" aria-label={t('tv.menu.closeMenu')} onPress={close} style={{flex: 1}} />
        <View role="menu" style={[styles.panelUserDropdown, place]}>
          {items.map(({label, act, isDanger}) => (
            <Pressable
              key={label}
              role="menuitem"
              onPress={() => {
                // The entry acts first and the menu closes without waiting for what it started.
                act()
                close()
              }}
              style={[styles.panelUserDropdownItem, isDanger && styles.panelUserDropdownItemLast]}
            >
              <Text
                style={[styles.panelUserDropdownItemText, isDanger && styles.panelUserDropdownDangerText]}
              >
                {t(label)}
              </Text>
            </Pressable>
          ))}
        </View>
      </Modal>
    </View>
  )
}
