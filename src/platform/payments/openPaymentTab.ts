export interface PaymentTab {
  /** False when it is no address of another page or app. */
  goTo(url: string): boolean
  close(): void
}

/**
 * Opens a tab for a payment page, which shows `waiting` until its address is known. Call it in the tap itself: browsers
 * block tabs that open later. Null when this one was blocked.
 */
export function openPaymentTab(waiting: string): PaymentTab | null {
  const tab = open('', '_blank')
  if (!tab) return null
  const { document } = tab
  document.head.innerHTML = '<meta name="viewport" content="width=device-width">'
  document.title = waiting
  document.body.append(waiting)
  document.body.style.cssText =
    'display:grid;place-items:center;height:100vh;margin:0;color:#5c5c66;font:16px system-ui'
  return {
    goTo(url) {
      if (!leadsElsewhere(url)) return false
      tab.opener = null
      tab.location.replace(url)
      return true
    },
    close: () => tab.close(),
  }
}

/** These open nothing else: they would run as a page of this app, or read the phone's files. */
const OWN = ['javascript:', 'data:', 'blob:', 'file:']

/** A payment may also open an app, by a scheme of its own. */
export function leadsElsewhere(url: string): boolean {
  try {
    return !OWN.includes(new URL(url).protocol)
  } catch {
    return false
  }
}
