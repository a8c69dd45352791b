/** Ends the app. A page may not close its own tab, so it shows `words` on a plain screen instead, until it is loaded again. */
export function exitApp(words: string) {
  document.body.innerHTML = ''
  document.body.append(words)
  document.body.style.cssText = 'display:grid;place-items:center;height:100vh;color:#94949f;font:16px system-ui'
}
