/*
 * Draws the card on which one channel is tried out, in two forms: a short hint while no channel is
 * chosen, and the full set of controls once there is one. The card keeps no state: channel, chosen
 * mode and place in the walk come from the bench, the message and the lists from the parent.
 * Presses go back the same two ways, with stepping, mode and verdict going to the bench, and
 * testing and adding to a list going to the parent.
 */
import {StyleSheet, Text, View} from 'react-native'
import {DEV_TRANSPORT_MODES} from '../../playback/transportModes'
import {CustomButton} from '../../ui/CustomButton'
import {SectionCard} from '../../ui/SectionCard'
import {useShell} from '../../ui/shellContext'
import {developerTheme, styles} from '../developerTheme'
import {Chip, LabStatus} from './labParts'
import type {LabList} from './labState'
import {TEST_BENCH_ID, type TestBench} from './useTestBench'

type TestBenchCardProps = {
  bench: TestBench
  companyName: string
  lists: readonly LabList[]
  /**
   * Drawn only while a channel is on the bench, and an empty text takes up no room, as LabStatus
   * then renders nothing.
   */
  status: string
  onTest: () => void
  /**
   * Gets the list's id alone, so the parent has to know by itself which channel is on the bench.
   */
  onAddToList: (listId: string) => void
}

export function TestBenchCard(props: TestBenchCardProps) {
  const {bench, companyName, lists, status, onTest, onAddToList} = props
  // The width sets the basis of the mode tiles: 140 below 600, otherwise 190. They wrap and grow,
  // so a row 500 wide takes three of them (3 × 140 + 2 × 8 = 436; a fourth would need 584) and
  // stretches them to fill it.
  const {width} = useShell()
  const {channel, mode, position, walkedCount, goToNeighbor, markVerdict} = bench
  // Built ahead of the early return because both forms of the card use it: with no channel chosen
  // it is the way to start walking through the list.
  const next = (
    <CustomButton
      title="SIGUIENTE CANAL →"
      variant="purple"
      disabled={walkedCount === 0}
      onPress={() => goToNeighbor(1)}
      style={own.half}
    />
  )
  // Past this return the channel is known to be there, which the code below relies on when it
  // reads its name and probe.
  if (!channel) {
    return (
      <View id={TEST_BENCH_ID}>
        <SectionCard title="Banco de pruebas">
          <View style={own.content}>
            <Text style={styles.clientNote}>
              Pulse <Text style={own.strong}>PROBAR</Text> en un canal de la lista, o avance en orden sin
              buscarla.
            </Text>
            {walkedCount > 0 && <View style={own.buttons}>{next}</View>}
          </View>
        </SectionCard>
      </View>
    )
  }
  // Missing parts are dropped before joining, so no stray separator is left: "Norte", "live" and
  // "h264" give "Norte · live · H264", and without a probe just "Norte · live".
  const facts = [companyName, channel.streamType, channel.probe?.codec_video?.toUpperCase()].filter(Boolean)
  // The wrapper has the same id as in the empty form, so the card can be found by it in either
  // state. The position counts from zero and is shown plus one: 0 of 12 reads "1 / 12", and a
  // negative one hides the counter.
  return (
    <View id={TEST_BENCH_ID}>
      <SectionCard title="Banco de pruebas">
        <View style={own.content}>
          <View style={own.header}>
            <Text style={own.headerLabel}>
              CANAL EN PRUEBA{position >= 0 && `  ·  ${position + 1} / ${walkedCount}`}
            </Text>
            <Text role="heading" style={own.name}>
              {channel.name}
            </Text>
            <Text style={own.facts}>{facts.join(' · ')}</Text>
          </View>
          <View style={own.buttons}>
            <CustomButton
              title="← ANTERIOR"
              variant="purple"
              disabled={walkedCount < 2}
              onPress={() => goToNeighbor(-1)}
              style={own.half}
            />
            {next}
          </View>
          <Text style={styles.clientNote}>
            Elija cómo se va a reproducir este canal en las apps y pruébelo al instante. FUNCIONA ASÍ fija ese
            codec; NO VA oculta el canal en las apps de la empresa.
          </Text>
          <View style={own.modes}>
            {DEV_TRANSPORT_MODES.map(({id, label, hint}) => (
              <View key={id} style={[own.mode, {flexBasis: width < 600 ? 140 : 190}]}>
                <Chip {...{label, hint}} active={id === mode} onPress={() => bench.setMode(id)} />
              </View>
            ))}
          </View>
          <View style={own.buttons}>
            <CustomButton title="▶ PROBAR ASÍ" onPress={onTest} style={own.half} />
            <CustomButton
              title="✅ FUNCIONA ASÍ"
              variant="green"
              onPress={() => void markVerdict('ok')}
              style={own.half}
            />
            <CustomButton
              title="❌ NO VA ASÍ"
              variant="danger"
              onPress={() => void markVerdict('fail')}
              style={own.half}
            />
          </View>
          <LabStatus text={status} />
          <Text style={styles.groupHeading}>AÑADIR A LISTA:</Text>
          {lists.length === 0 ? (
            <Text style={styles.hintMuted}>Primero cree una lista abajo (paso 3).</Text>
          ) : (
            <View style={styles.toolbarRow}>
              {lists.map(({id, name}) => (
                <Chip key={id} label={`+ ${name}`} active tone="#15803d" onPress={() => onAddToList(id)} />
              ))}
            </View>
          )}
        </View>
      </SectionCard>
    </View>
  )
}

const own = StyleSheet.create({
  content: {gap: 12},
  strong: {fontWeight: '800'},
  header: {gap: 4, padding: 16, borderRadius: 10, backgroundColor: developerTheme.ink},
  headerLabel: {color: '#5eead4', fontSize: 11, fontWeight: '800', letterSpacing: 0.6},
  name: {color: '#f8fafc', fontSize: 22, lineHeight: 28, fontWeight: '800'},
  facts: {color: developerTheme.inkMuted, fontSize: 13},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  half: {flexGrow: 1, flexBasis: 130},
  modes: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  mode: {flexGrow: 1, minWidth: 0},
})
