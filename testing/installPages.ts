import { vi } from 'vitest'
import { LaunchDialogQueue } from '../src/app/LaunchDialogQueue'
import { routes } from '../src/app/routes'
import { installRoutes } from '../src/core/navigation'

/** Installs all pages of the app. The dialogs that greet people stay away: they would cover what a test has opened. */
export function installPages() {
  vi.spyOn(LaunchDialogQueue.prototype, 'start').mockResolvedValue()
  vi.stubGlobal('Image', class {}) // a main page that stands for a second loads pictures ahead
  installRoutes(routes)
}
