/*
 * Lets a balloon field run through 4000 simulated seconds and checks its rules after each one. The
 * seeded generator feeds both the field and the choice of balloons to catch, so a failure can be
 * repeated.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { seededRandom } from '../../../cloud/seededRandom'
import { BalloonField } from './BalloonField'

test('over hours the sky holds seven to ten balloons, no two in one place, and each leaves in its time', () => {
  // Must come before the field is made, so that its timers run on the simulated clock.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const random = seededRandom('sky')
  const field = new BalloonField(random)
  onTestFinished(() => field.dispose())
  const seen = new Set<number>()
  for (let second = 0; second < 4000; second++) {
    const balloons = field.balloons.peek()
    expect(balloons.length).toBeGreaterThanOrEqual(6) // one may just have been caught
    expect(balloons.length).toBeLessThanOrEqual(10)
    // Scale and slot together make a place, and a balloon on its way out still occupies its own.
    expect(new Set(balloons.map(({ scale, slot }) => `${scale} ${slot}`)).size).toBe(balloons.length)
    for (const { scale } of balloons) {
      expect(balloons.filter((other) => other.scale === scale).length).toBeLessThanOrEqual(2)
    }
    // Pictures must differ only among those that stay: a newcomer may look like one that is
    // leaving.
    const staying = balloons.filter(({ isLeaving }) => !isLeaving).map(({ image }) => image)
    expect(new Set(staying).size).toBe(staying.length)
    for (const { id } of balloons) seen.add(id)
    // Caught at any time, also on its way out.
    if (second % 97 === 0) field.remove(balloons[Math.floor(random() * balloons.length)]!.id, 800)
    vi.advanceTimersByTime(1000)
  }
  expect(seen.size).toBeGreaterThan(100)
})
