import { vi } from 'vitest'
import { LaunchDialogQueue } from '../src/app/LaunchDialogQueue'
import { routes } from '../src/app/routes'
import { installRoutes } from '../src/core/navigation'

/** All pages of the app. Nobody is greeted: such a dialog comes when it likes, over whatever a test has opened. */
export function installPages() {
  vi.spyOn(LaunchDialogQueue.prototype, 'start').mockResolvedValue()
  installRoutes(routes)
}
