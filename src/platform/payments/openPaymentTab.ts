export interface PaymentTab {
  /** False when it is no web address. */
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
      if (!/^https?:/.test(url)) return false
      tab.opener = null
      tab.location.replace(url)
      return true
    },
    close: () => tab.close(),
  }
}
