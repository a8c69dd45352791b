// What our web pages load to speak with the app. It is built as a file of its own, `/pelmo.js`.
import { callApp } from '../../platform/framedPage'
import { followLinks } from './followLinks'

/** How much of the page the phone's own edges cover, where the app does not tell. */
const USUAL_INSETS = { flutterNavigationHeight: 88, flutterSafeAreaTop: 20, flutterSafeAreaBottom: 34 }

function putPelmo() {
  const pelmo: Record<string, any> = ((window as any).pelmo ??= {})
  const tell = (action: string, data = {}) => pelmo.postMessage(JSON.stringify({ action, data }))
  let insets: object | null = null

  Object.assign(pelmo, {
    // The app calls functions by name, with values: no text is ever run as code.
    postMessage: callApp((text) => {
      const [name, ...values] = JSON.parse(text)
      pelmo[name]?.(...values)
    }),

    setShowNavigationBar: (show: boolean) => tell('setShowNavigationBar', { show }),
    setTitle: (title: string) => tell('setTitle', { title }),
    goBack: () => tell('goBack'),
    close: () => tell('close'),

    /** The first thing that the app tells. Style sheets see it as well: `[data-app]`, `--safe-area-top`. */
    _setInsets(values: { flutterSafeAreaTop: number; flutterSafeAreaBottom: number }) {
      const { dataset, style } = document.documentElement
      if (!insets) followLinks((url, options) => tell('visit', { url, ...options }))
      dataset.app = ''
      style.setProperty('--safe-area-top', `${values.flutterSafeAreaTop}px`)
      style.setProperty('--safe-area-bottom', `${values.flutterSafeAreaBottom}px`)
      insets = values
      Object.assign(pelmo, insets)
    },
    onReady() {
      for (const [name, size] of Object.entries(USUAL_INSETS)) pelmo[name] ||= size
      Object.assign(pelmo, insets) // they may well be 0
    },
  })

  if (document.readyState === 'complete') pelmo.onReady()
  else addEventListener('load', pelmo.onReady)
}

// Opened by itself, a page has nobody to ask.
if (parent !== window) putPelmo()
