import { pathToFileURL } from 'node:url'
import { test as base } from '@playwright/test'
import type { JourneyCloud } from '../testing/openJourneyCloud'

/** The cloud of the journey that runs now. Each has a world of its own, with nobody but residents. */
export let cloud: JourneyCloud

export const test = base.extend({
  async baseURL({ browser }, use) {
    const { openJourneyCloud } = await import(`${pathToFileURL('dist/tested/journeys/openJourneyCloud.js')}`)
    cloud = await openJourneyCloud()
    await use(cloud.url)
    // Phones that the journey has opened would go on running beside the next one.
    for (const context of browser.contexts()) await context.close()
    await cloud.close()
  },
})

export { expect } from '@playwright/test'
