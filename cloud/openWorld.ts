/*
 * Prepares a world for use: it attaches the tables of all modules, gathers their deeds, and then
 * seeds and completes within one step. Tables come first because a seed may use those of other
 * modules.
 */
import { modules } from './modules'
import { completeRecords } from './recordDefaults'
import { endForms } from './spoken'
import { FIRST_NEW_ID, SAVED_AS, World } from './World'

/** Opens the world in `folder`. Modules that are new to it fill their tables first. */
export function openWorld(folder: string, options?: { isKept?: boolean }): World {
  endForms()
  const world = new World(folder, options)
  for (const { tables = [] } of Object.values(modules)) {
    for (const name of tables) Object.assign(world, { [name]: world.table(SAVED_AS[name] ?? name) })
  }
  world.deeds = Object.assign({}, ...Object.values(modules).map(({ deeds }) => deeds))
  world.step(() => {
    const filled = world.facts.get('filled') ?? []
    if (filled.length === 0) world.facts.put('lastId', FIRST_NEW_ID)
    for (const [name, module] of Object.entries(modules)) if (!filled.includes(name)) module.seed?.(world)
    // Recorded after the seeds, which depend on the earlier list. From now on, none of these
    // modules is seeded again.
    world.facts.put('filled', Object.keys(modules))
    completeRecords(world)
    for (const module of Object.values(modules)) module.complete?.(world)
  })
  return world
}
