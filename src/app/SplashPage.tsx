import { Controller } from '../core/Controller'
import type { Layer } from '../core/layers'
import { clearStackTo, preparePage } from '../core/navigation'
import { screen } from '../core/Slot'
import { find } from '../core/services'
import { Logo } from '../ui/Logo'

const SPLASH_MS = 600

/** Shows the logo while the services come up, and then the login or the main page. */
class SplashController extends Controller {
  constructor(page: Layer<Promise<void>>) {
    super()
    const seen = new Promise<void>((enough) => this.later(SPLASH_MS, enough))
    void this.leave(page.arguments, seen)
  }

  private async leave(servicesStand: Promise<void>, seen: Promise<void>) {
    await servicesStand
    preparePage(nextPage())
    await seen
    if (!this.isClosed) void clearStackTo(nextPage())
  }
}

// By the login as it is at the time: it may come or go while the logo stands.
const nextPage = () => (find('UserStore').isLoggedIn ? '/main_no_transition' : '/login_no_transition')

export default screen(
  (page: Layer<Promise<void>>) => new SplashController(page),
  () => <Logo />,
)
