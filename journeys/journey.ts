import { resolve } from 'node:path'
import { test as base } from '@playwright/test'
import type { JourneyCloud } from '../testing/openJourneyCloud'

/** The cloud of the journey that runs here: nobody else is in its world but residents. */
export let cloud: JourneyCloud

export const test = base.extend({
  // biome-ignore lint/correctness/noEmptyPattern: it reads from here what a fixture asks for
  async baseURL({}, use) {
    const { openJourneyCloud } = await import(resolve('dist/journeys/openJourneyCloud.js'))
    cloud = await openJourneyCloud()
    await use(cloud.url)
    await cloud.close()
  },
})

export { expect } from '@playwright/test'
