import { vi } from 'vitest'
import * as greetings from '../src/app/LaunchDialogQueue'
import { routes } from '../src/app/routes'
import { installRoutes } from '../src/core/navigation'

/** All pages of the app. Nobody is greeted: such a dialog comes when it likes, over whatever a test has opened. */
export function installPages() {
  class Nothing {
    dispose = () => {}
  }
  vi.spyOn(greetings, 'LaunchDialogQueue').mockImplementation(Nothing as never)
  installRoutes(routes)
}
