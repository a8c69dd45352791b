import { navigateTo } from '../../../src/core/navigation'
import { find } from '../../../src/core/services'

/** A chat whose line is open: the measures sign in without the steps that follow it. */
export function openChat(peer: number) {
  const { userId, token } = find('UserStore')
  find('ImManager').login(userId, token.peek()!.imToken)
  void navigateTo('/chatDetails', { arguments: peer })
}
