import { completeRecords } from './recordDefaults'
import { endForms } from './spoken'
import { subjects } from './subjects'
import { FIRST_NEW_ID, World } from './World'

/** Opens the world in `folder`. Subjects that are new to it fill their tables first. */
export function openWorld(folder: string, options?: { isKept?: boolean }): World {
  endForms()
  const world = new World(folder, options)
  for (const { tables = [] } of Object.values(subjects)) {
    for (const name of tables) Object.assign(world, { [name]: world.table(name) })
  }
  world.deeds = Object.assign({}, ...Object.values(subjects).map(({ deeds }) => deeds))
  world.step(() => {
    const filled = world.facts.get('filled') ?? []
    if (filled.length === 0) world.facts.put('lastId', FIRST_NEW_ID)
    for (const [name, subject] of Object.entries(subjects)) if (!filled.includes(name)) subject.seed?.(world)
    world.facts.put('filled', Object.keys(subjects))
    completeRecords(world)
    for (const subject of Object.values(subjects)) subject.complete?.(world)
  })
  return world
}
