import type {LabList, LabState} from './labState'

/**
 * What another tab wrote, with this tab's own changes on top. `base` is what both began with: an entry that is still
 * the same object was not changed here.
 */
export function mergeLabStates(base: LabState, mine: LabState, theirs: LabState): LabState {
  return {
    lists: tellApart(mergeById(base.lists, mine.lists, theirs.lists, mergeLists)),
    decisions: mergeDecisions(base.decisions, mine.decisions, theirs.decisions),
    baseUrl: choose(base.baseUrl, mine.baseUrl, theirs.baseUrl),
  }
}

const choose = <Value>(base: Value, mine: Value, theirs: Value) => (mine === base ? theirs : mine)

/** What either tab deleted stays deleted, also where the other one changed it since. */
function mergeById<Entry extends {id: string}>(
  base: readonly Entry[],
  mine: readonly Entry[],
  theirs: readonly Entry[],
  merge: (base: Entry, mine: Entry, theirs: Entry) => Entry,
): Entry[] {
  const index = (entries: readonly Entry[]) => new Map(entries.map(entry => [entry.id, entry]))
  const [was, own, other] = [index(base), index(mine), index(theirs)]
  const kept = theirs.flatMap(entry => {
    const [former, now] = [was.get(entry.id), own.get(entry.id)]
    if (!former) return [now ?? entry]
    if (!now) return []
    return [now === former ? entry : merge(former, now, entry)]
  })
  return [...kept, ...mine.filter(({id}) => !was.has(id) && !other.has(id))]
}

function mergeLists(base: LabList, mine: LabList, theirs: LabList): LabList {
  const publicUrl = choose(base.publicUrl, mine.publicUrl, theirs.publicUrl)
  const taken = new Set<string>()
  return {
    ...theirs,
    name: choose(base.name, mine.name, theirs.name),
    // Both tabs may have added the same channel.
    items: mergeById(base.items, mine.items, theirs.items, (_, item) => item).filter(
      ({url}) => !taken.has(url) && taken.add(url),
    ),
    ...(publicUrl !== undefined && {publicUrl}),
  }
}

/** Both tabs may have given a new list the same name, and a list is published under its name. */
function tellApart(lists: readonly LabList[]): LabList[] {
  const taken = new Set<string>()
  return lists.map(list => {
    let {name} = list
    for (let count = 2; taken.has(name.toLowerCase()); count++) name = `${list.name} (${count})`
    taken.add(name.toLowerCase())
    return name === list.name ? list : {...list, name}
  })
}

/** The last verdict counts, whichever tab it was given in. */
function mergeDecisions(
  base: LabState['decisions'],
  mine: LabState['decisions'],
  theirs: LabState['decisions'],
): LabState['decisions'] {
  // Their tab may have left out what the backend knows too, for want of room: what is missing there stays.
  const merged = {...mine}
  for (const key in theirs) {
    const own = mine[key]
    const isRemoved = !own && key in base
    const isNewer = own && own !== base[key] && own.testedAt >= theirs[key].testedAt
    if (!isRemoved && !isNewer) merged[key] = theirs[key]
  }
  return merged
}
