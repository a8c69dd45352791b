import { navigateTo } from '../core/navigation'
import { find } from '../core/services'
import { refreshMyConfig } from './ownUser'

/** Opens the page that checks who somebody really is. The answer says whether that is known once it has closed. */
export async function certifyRealName(): Promise<boolean> {
  const config = find('UserStore').myConfig
  const url = config.peek()?.h5CertifyUrl
  if (!url) return false
  await navigateTo('/web', { arguments: { url } })
  await refreshMyConfig()
  return config.peek()?.finishRealname === 1
}
