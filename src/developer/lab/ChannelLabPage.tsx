/*
 * Holds together the lab's cards: a probe brings a company's channels, the bench tries one of
 * them, and what plays can be added to a list. The chosen company's key drives the status line,
 * the probe, the bench and the pin reconciliation, and the probe's results become the pool the
 * bench works on. Lists and decisions come from the shared lab record, which this page changes
 * through labRecord. A single preview modal serves both the bench and the lists, and the mode it
 * reports goes back to the bench.
 */
import {useState} from 'react'
import {Text, View, type ViewStyle} from 'react-native'
import {isBrowser} from '../../platform/device'
import {buildAutoPreviewTransports, buildDevTransport, type DevTransport} from '../../playback/devTransports'
import type {Client} from '../api/companies'
import type {HealthProbeRecord, HealthProbeResult} from '../api/operations'
import {styles} from '../developerTheme'
import {DevStreamPreviewModal} from '../health/DevStreamPreviewModal'
import {useProbeJob} from '../health/useProbeJob'
import {useFoundCompanies} from '../useFoundCompanies'
import {CatalogCard} from './CatalogCard'
import {LabListsCard} from './LabListsCard'
import {LabStatus} from './labParts'
import {labRecord, useLabRecord} from './labRecord'
import {addItemToList, LAB_GROUP, type ListItemInput} from './labState'
import {PoolCard} from './PoolCard'
import {TestBenchCard} from './TestBenchCard'
import {useLabStatus} from './useLabStatus'
import {usePinReconciliation} from './usePinReconciliation'
import {useTestBench} from './useTestBench'
import {WatchdogCard} from './WatchdogCard'

/**
 * While this is null the modal is closed. The address is kept beside the transports so that a mode
 * the modal reports can be paired with the stream it belongs to.
 */
type OpenTest = {title: string; streamUrl: string; transports: DevTransport[]}

/** Tries a company's channels one by one, tells its apps what plays, and puts lists together from them. */
export function DeveloperChannelLabModule() {
  // The state feeds the cards below; isStored being false brings up the warning near the page's
  // end.
  const {state, isStored} = useLabRecord()
  const finder = useFoundCompanies(30)
  const [company, setCompany] = useState<Client | null>(null)
  // An empty key stands for no company chosen. The hooks below run in that case too, as React
  // needs the same hooks on each render.
  const companyKey = company?.clientKey ?? ''
  const companyName = company?.name ?? ''
  // What is chosen stays in sight, whatever is looked for.
  const isFound = !company || finder.companies.some(({id}) => id === company.id)
  // The chosen company goes in front when the latest search didn't find it. The check above
  // compares ids, not objects, so the same company arriving as a new object isn't listed twice.
  const companies = isFound ? finder.companies : [company, ...finder.companies]
  const [status, tell] = useLabStatus(companyKey)
  const probe = useProbeJob(companyKey)
  const [test, setTest] = useState<OpenTest | null>(null)
  // What the preview last reported as active, and for which address; play clears it, so a mode
  // from an earlier test isn't taken for the new one.
  const [played, setPlayed] = useState<{streamUrl: string; mode: string} | null>(null)
  const [openListId, setOpenListId] = useState('')
  const results = probe.job?.results
  // Before a job has results the pool is the one constant empty array, not a new one per render,
  // so its identity stays the same for hooks that compare it.
  const pool = Array.isArray(results) ? results : noChannels
  const bench = useTestBench({companyKey, companyName, pool, state, played, tell})
  const {channel, mode} = bench
  usePinReconciliation(companyKey)

  // In "auto" the modal gets the list built from the address and the probe's record; in another
  // mode it gets just that transport, or an empty list if none can be built for it.
  const play = (name: string, streamUrl: string, mode: string, probe?: HealthProbeRecord | null) => {
    const chosen = buildDevTransport(mode, streamUrl)
    const transports = mode === 'auto' ? buildAutoPreviewTransports(streamUrl, probe) : chosen ? [chosen] : []
    setPlayed(null)
    setTest({title: name || 'Canal', streamUrl, transports})
  }

  // Adds from the bench and from the lists card both come through here. A refused item leaves the
  // record as it was and only tells the reason; a taken one also unfolds its list.
  const addToList = (listId: string, item: ListItemInput) => {
    // Reads the record as it is now, not the state of the last render. Nothing is awaited between
    // this read and the change below, so replacing the whole state drops no other change.
    const added = addItemToList(labRecord.read().state, listId, item)
    if (!added.ok) return tell(added.error)
    labRecord.change(() => added.state)
    setOpenListId(listId)
    tell('Añadido a la lista.', 3000)
  }
  // Takes the bench's channel and does nothing without one. The transport decided for this address
  // comes before the mode now set on the bench: with a decision of "remux" and the bench on
  // "auto", the item gets "remux".
  const addChannelToList = (listId: string) => {
    if (!channel) return
    const {name, streamUrl, logo, logoUrl, groupTitle, streamType} = channel
    addToList(listId, {
      name: name ?? '',
      url: streamUrl ?? '',
      logo: logo || logoUrl || '',
      groupTitle: groupTitle || LAB_GROUP,
      kind: streamType || 'live',
      transport: bench.readDecision(streamUrl ?? '')?.transport || mode,
    })
  }

  return (
    <>
      <WatchdogCard {...{status, tell}} />
      <CatalogCard
        {...{finder, companies, companyKey, probe}}
        onChoose={setCompany}
        onStart={() => bench.pool.setPage(1)}
      />
      <TestBenchCard
        {...{bench, status, companyName}}
        lists={state.lists}
        onTest={() => channel && play(channel.name ?? '', channel.streamUrl ?? '', mode, channel.probe)}
        onAddToList={addChannelToList}
      />
      {pool.length > 0 && <PoolCard bench={bench} />}
      <LabListsCard
        {...{state, companies, openListId, tell}}
        onOpenList={setOpenListId}
        onAddItem={addToList}
        onPlay={({name, url, transport}) => play(name, url, transport)}
      />
      {!isStored && (
        <Text role="alert" style={styles.lineWarn}>
          ⚠ Este navegador no pudo guardar el laboratorio: lo que cambie ahora se perderá al salir.
        </Text>
      )}
      <View style={inSight}>
        <LabStatus text={status} />
      </View>
      <DevStreamPreviewModal
        visible={test !== null}
        title={test?.title ?? ''}
        subtitle="LABORATORIO · TRANSPORTE FIJADO"
        transports={test?.transports}
        onActiveTransportChange={mode => test && setPlayed({streamUrl: test.streamUrl, mode})}
        onClose={() => setTest(null)}
      />
    </>
  )
}

/** The line's place is the page's end, but what it tells may have begun far above. */
const inSight = isBrowser && ({position: 'sticky', bottom: 0, zIndex: 1} as unknown as ViewStyle)

/**
 * Lives outside the component so that it is created once.
 */
const noChannels: readonly HealthProbeResult[] = []
