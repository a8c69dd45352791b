import { Controller } from '../core/Controller'
import { isPage, type Layer, layers } from '../core/layers'
import { clearStackTo, openBehind, preloadPage } from '../core/navigation'
import { screen } from '../core/Slot'
import { find } from '../core/services'
import { Logo } from '../ui/Logo'

const SPLASH_MS = 600

/**
 * Shows the logo while the services start and the main page is made behind it, or opens the login for who is not signed
 * in.
 */
class SplashController extends Controller {
  constructor(private page: Layer<Promise<void>>) {
    super()
    const seen = new Promise<void>((enough) => this.later(SPLASH_MS, enough))
    void this.leave(seen)
  }

  private async leave(seen: Promise<void>) {
    await this.page.arguments
    if (this.isClosed) return
    if (find('UserStore').isLoggedIn) await openBehind(this.page, '/main_no_transition')
    else preloadPage('/login_no_transition')
    await seen
    if (this.isClosed) return // a login came or went while the logo stood, and has opened its page
    if (layers.peek().filter(isPage).length > 1) this.page.close()
    else void clearStackTo('/login_no_transition')
  }
}

export default screen(
  (page: Layer<Promise<void>>) => new SplashController(page),
  () => <Logo />,
)
