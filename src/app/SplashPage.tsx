import { Controller } from '../core/Controller'
import { clearStackTo, preparePage } from '../core/navigation'
import { screen } from '../core/Slot'
import { find } from '../core/services'
import { Logo } from '../ui/Logo'

const SPLASH_MS = 600

class SplashController extends Controller {
  constructor() {
    super()
    preparePage(nextPage())
    this.later(SPLASH_MS, () => void clearStackTo(nextPage()))
  }
}

// By the login as it is at the time: it may come or go while the logo stands.
const nextPage = () => (find('UserStore').isLoggedIn ? '/main_no_transition' : '/login_no_transition')

export default screen(
  () => new SplashController(),
  () => <Logo />,
)
