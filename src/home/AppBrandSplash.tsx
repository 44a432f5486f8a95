/*
 * Draws a company's splash: logo, name, subtitle, loading bar and version over a moving backdrop.
 * resolveSplash first turns the props, any of which may be missing, into a full set of colours,
 * texts, size and logo, and the components below draw from that. One decision runs through the
 * whole look: isPlain keeps the ground in a single colour where the text would be lost on DEPTH,
 * and the accent, the softer texts and the backdrop follow it. No state is held here; movement is
 * left to MotionView.
 */
import {Image, StyleSheet, Text, View} from 'react-native'
import {APP_VERSION_LABEL} from '../config/appVersion'
import {resolveCompanyAwareAppName} from '../config/packagedApps'
import {resolveAppLogoSource} from '../config/packagedLogos'
import {MotionView} from '../platform/MotionView'
import {resolveStableLogoSource, themeLogoCacheKey} from '../theme/logoSource'
import {pickLogoUrl} from '../theme/pickLogoUrl'
import {pickReadableAccentOn} from '../theme/pickReadableAccentOn'
import {pickReadableTextOn} from '../theme/pickReadableTextOn'
import {colorWithAlpha, isNearBlackHex} from '../theme/themeColors'
import {gradientStyle} from '../ui/gradientStyle'
import {nativeShadowStyle} from '../ui/nativeShadowStyle'
import {useTvZoom} from '../ui/useTvZoom'

/**
 * Every field may be left out. Blank colours and texts count as missing, while loading and
 * showVersion are true unless they are given as false.
 */
export type AppBrandSplashProps = {
  companyName?: string | null
  subtitle?: string | null
  /** Stands in for a blank subtitle. */
  label?: string | null
  logoUrl?: string | null
  /** 0 is automatic. */
  logoSize?: number | string | null
  accentColor?: string | null
  backgroundColor?: string | null
  textColor?: string | null
  loading?: boolean
  showVersion?: boolean
  /**
   * Taken as it is, even when empty; APP_VERSION_LABEL shows only when this is left out.
   */
  versionLabel?: string
  companyKey?: string | null
  compact?: boolean
  /** The same stands there already: it doesn't come in once more. */
  isStanding?: boolean
}

/** What the ground fades to, from the middle down. */
const DEPTH = '#04070e'

/** What the splash shows of a company, whatever of its look is missing. */
export function resolveSplash(props: AppBrandSplashProps) {
  // The default replaces undefined but not null, which is why the key is still read with ?.
  // further down.
  const {companyKey = '', compact = false} = props
  const name = resolveCompanyAwareAppName({appName: props.companyName, companyKey})
  // Ground, text, isPlain, textGround and accent must be worked out in this order, as each rests
  // on those before it.
  const ground = props.backgroundColor?.trim() || '#060a12'
  const text = props.textColor?.trim() || pickReadableTextOn(ground, '#F8FAFC')
  // An answer other than text means that text can't be read on DEPTH. The strings themselves are
  // compared, so the same colour in another spelling would count as different.
  const isPlain = pickReadableTextOn(DEPTH, text) !== text
  // The colour that the accent is measured against: the ground itself when it stays plain, else
  // the dark that it fades to.
  const textGround = isPlain ? ground : DEPTH
  const wantedAccent = props.accentColor?.trim() || '#3B82F6'
  return {
    name,
    subtitle: props.subtitle?.trim() || props.label?.trim() || '',
    ground,
    text,
    /** The ground doesn't fade to black, where a dark text would be lost. */
    isPlain,
    // Themes begin with a black accent on a black ground, where grey would be all that is seen to move.
    accent:
      isNearBlackHex(wantedAccent) && isNearBlackHex(textGround)
        ? text
        : pickReadableAccentOn(textGround, wantedAccent),
    size: resolveSplashLogoSize(props.logoSize, compact),
    logo:
      resolveStableLogoSource(pickLogoUrl(props.logoUrl), themeLogoCacheKey(companyKey?.trim() || name)) ??
      resolveAppLogoSource(),
  }
}

/** The company's logo on its own ground, moving for as long as something loads. */
export function AppBrandSplash(props: AppBrandSplashProps) {
  const {loading = true, showVersion = true, compact = false, isStanding = false} = props
  // isPlain also strengthens the lesser texts by 0.24: the subtitle's alpha goes from 0.58 to
  // 0.82.
  const {name, subtitle, ground, isPlain, text, accent, size, logo} = resolveSplash(props)
  // Enlarges the stage with logo and texts only; the backdrop and the version keep their size.
  const zoom = useTvZoom()
  // Only the entrance goes through here. The glow and the loading bar have fixed durations and
  // move on a standing splash as well.
  const takeIn = (durationMs: number) => (isStanding ? 0 : durationMs)
  // Dark letters that shine through are harder to read than light ones.
  const soften = (alpha: number) => colorWithAlpha(text, isPlain ? alpha + 0.24 : alpha)

  // Glow and frame grow with the logo: at 124 the glow is 244 wide and the frame 160, with corners
  // of 35. A logo of 72 would get corners of 20 and is held at 22. The loading box is drawn even
  // when nothing loads, so its height of 40 keeps the texts above from shifting.
  return (
    <View style={[styles.splash, {backgroundColor: ground}]}>
      <Backdrop {...{accent, ground, isPlain}} />
      <MotionView
        poses={[{opacity: 0}, {opacity: 1}]}
        durationMs={takeIn(720)}
        easing="out"
        style={styles.centred}
      >
        <View style={zoom > 1 && {transform: [{scale: zoom}]}}>
          <MotionView poses={[{y: 28}, {y: 0}]} durationMs={takeIn(820)} easing="out" style={styles.stage}>
            <MotionView
              poses={[{scale: 0.88}, {scale: 1}]}
              durationMs={takeIn(700)}
              easing="spring"
              style={styles.centred}
            >
              <MotionView
                poses={[{opacity: 0.35}, {opacity: 0.72}, {opacity: 0.32}]}
                durationMs={2800}
                easing="sine"
                repeats
                style={[styles.glow, disc(size + 120), gradientStyle(softDisc(accent, 0.36))]}
              />
              <View
                style={[
                  styles.frame,
                  {
                    width: size + 36,
                    height: size + 36,
                    borderRadius: Math.max(22, Math.round(size * 0.28)),
                    borderColor: colorWithAlpha(accent, 0.22),
                  },
                ]}
              >
                <Image source={logo} style={{width: size, height: size}} resizeMode="contain" />
              </View>
            </MotionView>
            <Text numberOfLines={2} style={[styles.name, {color: text, fontSize: compact ? 22 : 28}]}>
              {name}
            </Text>
            {subtitle ? (
              <Text numberOfLines={3} style={[styles.subtitle, {color: soften(0.58)}]}>
                {subtitle}
              </Text>
            ) : null}
            <View style={styles.loading}>
              {loading && <LoadingBar {...{accent, text}} hint={soften(0.42)} />}
            </View>
          </MotionView>
        </View>
      </MotionView>
      {showVersion && (
        <Text style={[styles.version, {color: soften(0.28)}]}>{props.versionLabel ?? APP_VERSION_LABEL}</Text>
      )}
    </View>
  )
}

/**
 * Whatever Number doesn't read as above 0, such as null, '', 'abc' or -5, gives the automatic
 * size; the rest is held within the bounds. In the normal layout '250' becomes 200, 40 becomes 88
 * and 150 stays; in the compact one 150 becomes 140.
 */
export function resolveSplashLogoSize(size: unknown, compact: boolean): number {
  const wanted = Number(size)
  const [automatic, min, max] = compact ? [96, 72, 140] : [124, 88, 200]
  return wanted > 0 ? Math.min(max, Math.max(min, wanted)) : automatic
}

/**
 * Drawn before the content, so it lies behind it. The upper orb needs two nested motions because
 * its opacity runs in 2.8 seconds and its drift in 10.4. Both drifts end in the pose they began
 * with and so repeat without a jump.
 */
function Backdrop({accent, ground, isPlain}: {accent: string; ground: string; isPlain: boolean}) {
  // Both stops use the accent, so only the alpha changes towards the edge and not the hue.
  const horizon = `radial-gradient(ellipse 50% 50%, ${colorWithAlpha(accent, 0.08)}, ${colorWithAlpha(accent, 0)})`
  // On a plain ground the gradient is left out and the splash's own background shows through.
  // Otherwise the ground has reached DEPTH at 52% of the height.
  return (
    <View style={styles.backdrop}>
      {!isPlain && (
        <View
          style={[
            styles.fill,
            gradientStyle(`linear-gradient(to bottom, ${ground} 0%, ${DEPTH} 52%, #020408 100%)`),
          ]}
        />
      )}
      <MotionView
        poses={[{opacity: 0.24}, {opacity: 0.42}, {opacity: 0.22}]}
        durationMs={2800}
        easing="sine"
        repeats
        style={styles.upperOrb}
      >
        <MotionView
          poses={[
            {x: 0, y: 0, scale: 1},
            {x: 12, y: -18, scale: 1.08},
            {x: 0, y: 0, scale: 1},
          ]}
          durationMs={10_400}
          easing="sine"
          repeats
          style={[disc(320), gradientStyle(softDisc(accent, 0.22))]}
        />
      </MotionView>
      <MotionView
        poses={[
          {x: 0, y: 0},
          {x: -16, y: 22},
          {x: 0, y: 0},
        ]}
        durationMs={13_600}
        easing="sine"
        repeats
        style={[styles.lowerOrb, disc(260), gradientStyle(softDisc(accent, 0.14))]}
      />
      <View style={[styles.horizon, gradientStyle(horizon)]} />
    </View>
  )
}

/** A hard edge would look like a spot on the screen. */
const softDisc = (color: string, alpha: number) =>
  `radial-gradient(circle, ${colorWithAlpha(color, alpha)} 0%, ${colorWithAlpha(color, alpha * 0.6)} 45%, ${colorWithAlpha(color, 0)} 70%)`

/**
 * The track clips the bar. At -120 the bar, 96 wide, lies wholly left of it, and at 220 it is past
 * the right end of a track at most 220 wide, so the jump back isn't seen. Whoever changes one of
 * these widths must change the poses too.
 */
function LoadingBar({accent, text, hint}: {accent: string; text: string; hint: string}) {
  return (
    <>
      <View style={[styles.track, {backgroundColor: colorWithAlpha(text, 0.1)}]}>
        <MotionView
          poses={[{x: -120}, {x: 220}]}
          durationMs={1600}
          easing="cubic"
          repeats
          style={[styles.bar, {backgroundColor: accent}]}
        />
      </View>
      <Text style={[styles.hint, {color: hint}]}>Preparando tu experiencia…</Text>
    </>
  )
}

/**
 * Half the side as radius makes a circle. A CSS circle gradient reaches the corners at 100%, so
 * the 70% where softDisc ends lies at about 0.495 of the side, just inside this edge of 0.5.
 */
const disc = (side: number) => ({width: side, height: side, borderRadius: side / 2})

/**
 * Glow and orbs are placed absolutely, so they take no room and don't push the logo. Backdrop and
 * version let touches through. The loading box's width of 220 is also where the bar's run ends.
 */
const styles = StyleSheet.create({
  splash: {flex: 1, width: '100%', overflow: 'hidden', alignItems: 'center', justifyContent: 'center'},
  backdrop: {position: 'absolute', inset: 0, overflow: 'hidden', pointerEvents: 'none'},
  fill: {position: 'absolute', inset: 0},
  upperOrb: {position: 'absolute', top: '12%', alignSelf: 'center'},
  lowerOrb: {position: 'absolute', right: -40, bottom: '8%', opacity: 0.28},
  horizon: {position: 'absolute', top: '46%', right: 0, left: 0, height: 120},
  centred: {alignItems: 'center', justifyContent: 'center'},
  stage: {alignItems: 'center', paddingHorizontal: 24},
  glow: {position: 'absolute'},
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: 'rgba(255,255,255,0.04)',
    ...nativeShadowStyle({color: '#000000', offsetY: 18, opacity: 0.38, radius: 34, elevation: 10}),
  },
  name: {maxWidth: 420, marginTop: 26, fontWeight: '800', letterSpacing: -0.4, textAlign: 'center'},
  subtitle: {maxWidth: 360, marginTop: 8, fontSize: 15, lineHeight: 22, textAlign: 'center'},
  loading: {width: 220, maxWidth: '100%', minHeight: 40, marginTop: 30, alignItems: 'center'},
  track: {width: '100%', height: 3, borderRadius: 2, overflow: 'hidden'},
  bar: {width: 96, height: 3, borderRadius: 2, opacity: 0.95},
  hint: {marginTop: 12, fontSize: 12, fontWeight: '600'},
  version: {
    position: 'absolute',
    right: 16,
    bottom: 14,
    fontSize: 10,
    fontWeight: '600',
    pointerEvents: 'none',
  },
})
