/*
 * Supplies the frame of a wizard page and the buttons that go with it. The frame draws the
 * progress dots, the optional titles, the content and a footer it receives ready-made, so it knows
 * nothing of the buttons. No state is kept here: step, callbacks and loading flags come from the
 * caller, and a loading button is disabled and shows a spinner in place of its label.
 */
import {Fragment, type ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {useOfficeI18n} from '../../ui/console/useOfficeI18n'

type WizardStepProps = {
  /**
   * Counted from 1, like the dots. A step above totalSteps would show every dot as done.
   */
  step: number
  totalSteps?: number
  title?: string
  subtitle?: string
  footer?: ReactNode
  children: ReactNode
}

export function WizardStep({step, totalSteps = 4, title, subtitle, footer, children}: WizardStepProps) {
  // A total of 4 gives [1, 2, 3, 4]; the index alone would start at 0.
  const steps = Array.from({length: totalSteps}, (_, index) => index + 1)
  // At step 3 of 4, dots 1 and 2 are green, 3 is blue and 4 is white. A line takes the state of
  // the dot before it, so those after 1 and 2 are green and the one after 3 is grey. The last dot
  // has no line.
  return (
    <View style={styles.step}>
      <View aria-label={`${step} / ${totalSteps}`} style={styles.progress}>
        {steps.map(number => (
          <Fragment key={number}>
            <View style={[styles.dot, number < step && styles.doneDot, number === step && styles.openDot]}>
              <Text style={[styles.dotText, number <= step && styles.filledDotText]}>{number}</Text>
            </View>
            {number < totalSteps && <View style={[styles.line, number < step && styles.doneLine]} />}
          </Fragment>
        ))}
      </View>
      {title && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
      {children}
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  )
}

type FooterButtonsProps = {
  onBack: () => void
  onNext: () => void
  backDisabled?: boolean
  nextLabel?: string
  nextDisabled?: boolean
  /**
   * Locks both buttons whatever the two disabled flags say, but only Next shows the spinner.
   */
  loading: boolean
}

export function FooterButtons({
  onBack,
  onNext,
  backDisabled,
  nextLabel,
  nextDisabled,
  loading,
}: FooterButtonsProps) {
  const {t} = useOfficeI18n()
  // Also given as the aria-label, because the spinner takes the visible text away during loading
  // and the button would have no name.
  const next = nextLabel ?? t('common.next')
  const isNextOff = nextDisabled || loading
  return (
    <>
      <Pressable
        role="button"
        disabled={backDisabled || loading}
        onPress={onBack}
        style={[styles.back, (backDisabled || loading) && styles.dimmed]}
      >
        <Text style={styles.backText}>{t('wizard.common.back')}</Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label={next}
        disabled={isNextOff}
        onPress={onNext}
        style={[styles.next, isNextOff && styles.dimmed]}
      >
        {loading ? <ActivityIndicator color="#FFFFFF" /> : <Text style={styles.nextText}>{next}</Text>}
      </Pressable>
    </>
  )
}

/**
 * Only reports the press: asking for confirmation and deleting are up to onPress. While loading it
 * takes no press, so the same deletion can't be started twice from here.
 */
export function DeleteIntegrationButton({onPress, loading}: {onPress: () => void; loading: boolean}) {
  const {t} = useOfficeI18n()
  const label = t('wizard.step1.deleteIntegration')
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={loading}
      onPress={onPress}
      style={[styles.remove, loading && styles.dimmed]}
    >
      {loading ? <ActivityIndicator color="#FFFFFF" /> : <Text style={styles.nextText}>{label}</Text>}
    </Pressable>
  )
}

/**
 * Spread into back, next and remove to give them one shape, hence a plain object outside the style
 * sheet. The minimum of 120 by 46 keeps a button from collapsing when the small spinner replaces
 * its label. The const assertion keeps 'center' a literal, as the style types require.
 */
const button = {
  minHeight: 46,
  minWidth: 120,
  alignItems: 'center',
  justifyContent: 'center',
  paddingHorizontal: 18,
  borderRadius: 10,
} as const

/**
 * The dot's radius is half its width of 30, which makes it a circle; change both together. The
 * subtitle's margin of -8 takes back part of the step's gap, leaving 14 - 8 = 6 below the title.
 */
const styles = StyleSheet.create({
  step: {gap: 14},
  progress: {flexDirection: 'row', alignItems: 'center', marginVertical: 8},
  dot: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    borderWidth: 2,
    borderColor: '#cbd5e1',
    backgroundColor: '#FFFFFF',
  },
  openDot: {borderColor: '#2563eb', backgroundColor: '#2563eb'},
  doneDot: {borderColor: '#16a34a', backgroundColor: '#16a34a'},
  dotText: {color: '#64748b', fontSize: 13, fontWeight: '700'},
  filledDotText: {color: '#FFFFFF'},
  line: {flex: 1, height: 3, backgroundColor: '#e2e8f0'},
  doneLine: {backgroundColor: '#86efac'},
  title: {color: '#0f172a', fontSize: 20, fontWeight: '800'},
  subtitle: {marginTop: -8, color: '#64748b', fontSize: 14, lineHeight: 20},
  footer: {flexDirection: 'row', justifyContent: 'space-between', gap: 12, marginTop: 10},
  back: {...button, borderWidth: 1, borderColor: '#cbd5e1', backgroundColor: '#FFFFFF'},
  backText: {color: '#334155', fontSize: 14, fontWeight: '700'},
  next: {...button, backgroundColor: '#2563eb'},
  nextText: {color: '#FFFFFF', fontSize: 14, fontWeight: '700'},
  remove: {...button, backgroundColor: '#dc2626'},
  dimmed: {opacity: 0.5},
})
