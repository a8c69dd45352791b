/** Styles whose loading was broken off have a sheet that nobody may read. */
function hasCome({ sheet }: HTMLLinkElement) {
  try {
    return !!sheet && sheet.cssRules.length > 0
  } catch {
    return false
  }
}

/**
 * Call at the start of the app. An iPhone may forget to tell the page that one leaves what became of its styles. Code is
 * loaded together with its styles: after "back", whatever shares them would never open.
 */
export function tellStylesAreThere() {
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    // What has failed is asked for again with the next page that needs it.
    for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
      link.dispatchEvent(new Event(hasCome(link) ? 'load' : 'error'))
    }
  })
}
