/*
 * Hands `finishLogin` successful answers whose token lacks the access token, the user id or both.
 * Such an answer has to count as a failure: the store stays signed out and the login page stays
 * the one route in the history.
 */
import { expect, test } from 'vitest'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { clearStackTo, installRoutes } from '../../core/navigation'
import { atHand, plainScreen } from '../../core/Slot'
import { UserTokenModel } from '../../models/session'
import { ApiResponse } from '../../net/ApiResponse'
import { finishLogin } from './finishLogin'

test.each([{}, { userId: 7 }, { accessToken: 'x' }])(
  'a login answer with nothing but %j signs nobody in',
  async (token) => {
    const { user } = await startTestCloud()
    const page = { load: atHand(plainScreen(() => null as never)) }
    // `/registerInfo` is installed too, so that a registration begun by mistake would show in the
    // history.
    installRoutes({ '/login': page, '/registerInfo': page })
    void clearStackTo('/login')
    finishLogin('phone', ApiResponse.success(UserTokenModel.of(token)))
    expect([user.isLoggedIn, routeHistory()]).toEqual([false, ['/login']])
  },
)
