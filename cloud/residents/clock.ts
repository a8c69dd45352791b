import type { CloudModule } from '../server/http'
import type { World } from '../World'
import { residentsNow } from './later'

// The clock by which residents do what they have planned.

const TICK_MS = 1000

/** The next plan that is due at a time. */
const nextPlan = (world: World, until: number) => world.plans.entries({ to: [until + 1, 0], limit: 1 })[0]

/** Runs the next plan that is due, as one step. One that fails is dropped: it would block all that follow. */
function carryOut(world: World, until: number): boolean {
  const next = nextPlan(world, until)
  if (!next) return false
  const [key, { deed, about }] = next
  try {
    world.step(() => {
      world.plans.remove(key)
      // While the clock is turned forward: whatever this plans starts from that moment.
      turnTo(world, key[0])
      world.deeds[deed]?.(world, about as never)
    })
  } catch (error) {
    console.error(`a resident could not ${deed}:`, error)
    world.step(() => world.plans.remove(key))
  }
  return true
}

/** Never turns the clock back: what was planned a moment ago would come later than it should. */
function turnTo(world: World, time: number) {
  if (time > residentsNow(world)) world.facts.put('residentsAheadMs', time - Date.now())
}

/** Lets residents do now what they would do within the next `ms`, and what follows from it in that time. */
export function turnForward(world: World, ms: number) {
  const until = residentsNow(world) + ms
  while (carryOut(world, until));
  world.step(() => turnTo(world, until))
}

/** Lets residents do what they have planned, when it is due. Gives the function that stops it. */
export function startClock(world: World): () => void {
  const tick = () => {
    while (carryOut(world, residentsNow(world)));
  }
  const timer = setInterval(tick, TICK_MS)
  timer.unref()
  return () => clearInterval(timer)
}

export const residents: CloudModule = {
  tables: ['plans', 'heard', 'worries'],

  commands: {
    wait: {
      usage: 'wait SECONDS              residents do at once what they would do in that time',
      run({ world }, [seconds]) {
        if (!(Number(seconds) > 0)) throw new Error(`${seconds} is no time`)
        world.afterwards(() => turnForward(world, Number(seconds) * 1000))
        return `${seconds} s have passed for the residents`
      },
    },
  },
}
