import { Controller } from '../core/Controller'
import { clearStackTo } from '../core/navigation'
import { screen } from '../core/Slot'
import { find } from '../core/services'
import { Logo } from '../ui/Logo'

const SPLASH_MS = 600

class SplashController extends Controller {
  constructor() {
    super()
    this.later(SPLASH_MS, this.routeAfterSplash)
  }

  /** By the login as it is now: it may have come or gone while the logo stood. */
  private routeAfterSplash = () =>
    void clearStackTo(find('UserStore').isLoggedIn ? '/main_no_transition' : '/login_no_transition')
}

export default screen(
  () => new SplashController(),
  () => <Logo />,
)
