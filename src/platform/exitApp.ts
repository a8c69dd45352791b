/** Ends the app. A page may not close its own tab, so it shows a plain screen instead, until it is loaded again. */
export function exitApp() {
  document.body.innerHTML = ''
  document.body.append('Lumiq 已关闭')
  document.body.style.cssText = 'display:grid;place-items:center;height:100vh;color:#94949f;font:16px system-ui'
}
