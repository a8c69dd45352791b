import { goBack } from '../../../src/core/navigation'

const MOVING = '.layer:is(.is-entering, .is-leaving, .is-replaced)'
/** For what a page does right after it has come or gone. */
const SETTLE_MS = 100

const nextFrame = () => new Promise(requestAnimationFrame)

/** Settles once no page or sheet comes or goes any more, and the browser has nothing else to do. */
export async function atRest() {
  await nextFrame()
  while (document.querySelector(MOVING)) await nextFrame()
  await new Promise((settled) => setTimeout(settled, SETTLE_MS))
  await new Promise((idle) => requestIdleCallback(idle))
}

/** Goes back from the page in front once all is at rest, and settles when it is so again. */
export async function goBackAtRest() {
  await atRest()
  goBack()
  await atRest()
}
