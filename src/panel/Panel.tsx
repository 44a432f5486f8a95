import {useState} from 'react'
import {ActivityIndicator, ScrollView, Text, View} from 'react-native'
import type {AppConfig} from '../config/defaultConfig'
import {CustomButton} from '../ui/CustomButton'
import {ServerDataProvider} from '../ui/console/serverData'
import {useOfficeI18n} from '../ui/console/useOfficeI18n'
import {LanguageToggle} from '../ui/LanguageToggle'
import {ShellContext} from '../ui/shellContext'
import {getShellRootStyle, useShellLayout} from '../ui/useShellLayout'
import type {SavedPersonalization} from './look/LookStore'
import {mergeResponsivePanelStyles} from './mergeResponsivePanelStyles'
import {PanelCompanyLoginForm} from './PanelCompanyLoginForm'
import {PanelStylesContext} from './panelContext'
import {panelStyles} from './panelStyles'
import {SignedInPanel} from './SignedInPanel'
import {isPanelSignedIn, usePanelSession} from './usePanelSession'

type PanelProps = {
  config: AppConfig
  /** What a saved look changes in the application's own settings. */
  onSave: (saved: SavedPersonalization) => void
  /** Leaves the panel for the television. */
  onCancel: () => void
}

/** The back office of a company's administrator. */
export function Panel({config, onSave, onCancel}: PanelProps) {
  const {t} = useOfficeI18n()
  const shell = useShellLayout(768)
  const styles = mergeResponsivePanelStyles(panelStyles, shell)
  const session = usePanelSession()
  const {company} = session
  const [dashboardPeriodDays, setDashboardPeriodDays] = useState(7)

  if (session.isBooting) {
    return (
      <View style={[getShellRootStyle(), styles.shellRoot]}>
        <View style={styles.bootWrap}>
          <ActivityIndicator size="large" color="#a78bfa" />
          <Text style={styles.bootText}>{t('panel.boot.loading')}</Text>
        </View>
      </View>
    )
  }
  return (
    <ShellContext value={shell}>
      <PanelStylesContext value={styles}>
        {company ? (
          <ServerDataProvider user={`panel:${company.id}`} isSignedIn={() => isPanelSignedIn(company.id)}>
            <SignedInPanel
              key={company.id}
              {...{config, onSave, onCancel, company, dashboardPeriodDays, setDashboardPeriodDays}}
              logoutPanel={session.logoutPanel}
              readCompanyAnew={session.readCompanyAnew}
              onCompanyUpdated={fields => session.updateCompany(company.id, fields)}
            />
          </ServerDataProvider>
        ) : (
          <View style={[getShellRootStyle(), styles.shellRoot, styles.shellRootLogin]}>
            <View style={[styles.adminTopBar, styles.adminTopBarLogin]}>
              <View style={styles.adminBreadcrumbLogin}>
                <Text style={styles.adminBreadcrumbLoginStrong}>{t('panel.breadcrumb.companyPanel')}</Text>
              </View>
              <View style={styles.adminTopBarActions}>
                <LanguageToggle compact style={{alignSelf: 'center'}} />
                <CustomButton
                  title={t('common.back')}
                  variant="purple"
                  onPress={onCancel}
                  style={{minWidth: 88}}
                />
              </View>
            </View>
            <ScrollView
              style={[styles.adminScroll, styles.adminMainColumnLogin]}
              contentContainerStyle={[styles.adminScrollContent, styles.adminScrollContentLogin]}
              keyboardShouldPersistTaps="handled"
            >
              <PanelCompanyLoginForm
                loading={session.isSigningIn}
                onSubmit={session.submitLogin}
                {...{onCancel}}
              />
            </ScrollView>
          </View>
        )}
      </PanelStylesContext>
    </ShellContext>
  )
}
