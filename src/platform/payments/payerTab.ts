export interface PayerTab {
  /** False for an address that no payer has. */
  goTo(url: string): boolean
  close(): void
}

/**
 * A tab for a payer's page. Call it in the tap itself: a browser opens none for a tap that lies seconds back, and the
 * address is known only then. Null: the browser opened none.
 */
export function openPayerTab(): PayerTab | null {
  const tab = open('', '_blank')
  if (!tab) return null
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
