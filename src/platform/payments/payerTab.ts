export interface PayerTab {
  /** False for an address that no payer has. */
  goTo(url: string): boolean
  close(): void
}

/**
 * A tab for a payer's page. Call it in the tap itself: a browser opens none for a tap that lies seconds back, and the
 * address is known only then: until it has one, it shows `waiting`. Null: the browser opened none.
 */
export function openPayerTab(waiting: string): PayerTab | null {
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
