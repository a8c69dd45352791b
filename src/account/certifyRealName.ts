import { navigateTo } from '../core/navigation'
import { find } from '../core/services'
import { refreshMyConfig } from './ownUser'

/** Opens the web page for real-name verification. Once it has closed, resolves to whether the person is verified. */
export async function certifyRealName(): Promise<boolean> {
  const config = find('UserStore').myConfig
  const url = config.peek()?.h5CertifyUrl
  if (!url) return false
  await navigateTo('/web', { arguments: { url } })
  await refreshMyConfig()
  return config.peek()?.finishRealname === 1
}
