/*
 * Builds the frame of the operator's console and holds the state that its sections share.
 * Navigation picks the section, while the company list's page and the registration form live up
 * here and reach the sections through context. Logging out is optional, and its two buttons appear
 * only when a handler is given.
 */
import {useState} from 'react'
import {Text, View} from 'react-native'
import {CustomButton} from '../ui/CustomButton'
import {ConsoleFrame} from '../ui/console/ConsoleFrame'
import {useConsoleNavigation} from '../ui/console/consoleNavigation'
import {useOfficeI18n} from '../ui/console/useOfficeI18n'
import {LanguageToggle} from '../ui/LanguageToggle'
import {useShell} from '../ui/shellContext'
import {NEW_COMPANY_FORM_DEFAULTS} from './companies/newCompany'
import {type ConsoleState, ConsoleStateContext, FIRST_PAGE} from './consoleState'
import {DEVELOPER_SECTIONS} from './developerSections'
import {developerFrameStyles, narrowFrameStyles, styles} from './developerTheme'

/**
 * Where the console starts each time it is mounted. Logging out unmounts the panel, so a
 * half-filled registration is gone at the next login.
 */
const firstState: ConsoleState = {
  companyList: FIRST_PAGE,
  registration: {
    form: NEW_COMPANY_FORM_DEFAULTS,
    section: 'empresa',
    feedback: null,
    isRunning: false,
  },
}

/** The platform operator's console. */
export function DeveloperPanel({onBack, onLogout}: {onBack: () => void; onLogout?: () => void}) {
  const {t} = useOfficeI18n()
  // A width of 899 gets the narrow styles, 900 the wide ones.
  const {width} = useShell()
  const navigation = useConsoleNavigation('inicio')
  // Kept above the sections so that it outlives one that unmounts. The setter replaces the whole
  // object: a section that changes the list must carry the registration over, and the other way
  // round.
  const [state, setState] = useState(firstState)
  // Undefined without a logout handler, and the sidebar's foot then holds the way back alone.
  const leave = onLogout && {label: 'Cerrar sesión', icon: '×', onPress: onLogout}
  const goBack = {label: t('panel.sidebar.backHome'), icon: '←', onPress: onBack}

  return (
    <ConsoleStateContext value={{state, setState}}>
      <ConsoleFrame
        title={t('developer.title')}
        sections={DEVELOPER_SECTIONS}
        navigation={navigation}
        labelLines={2}
        styles={width < 900 ? narrowFrameStyles : developerFrameStyles}
        sidebarHead={
          <>
            <View style={styles.sidebarTitleRow}>
              <Text style={styles.sidebarTitleQuennor}>Lumatrix</Text>
              <Text style={styles.sidebarTitleTv}> TV</Text>
            </View>
            <Text style={styles.sidebarTag}>Console · Developer</Text>
          </>
        }
        sidebarFoot={leave ? [leave, goBack] : [goBack]}
        actions={
          <>
            <LanguageToggle compact style={{alignSelf: 'center'}} />
            {onLogout && (
              <CustomButton title="Salir" variant="purple" onPress={onLogout} style={{minWidth: 60}} />
            )}
          </>
        }
      />
    </ConsoleStateContext>
  )
}
