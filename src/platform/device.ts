/** What the phone says about itself. */
export interface Device {
  readonly model: string
  readonly osVersion: string
  readonly appVersion: string
  readonly packageName: string
  readonly isIPhone: boolean
  getChannel(): Promise<unknown>
  getId(): Promise<string | null>
  isHarmonyOS(): Promise<boolean>
  measure(): { width: number; height: number; topInset: number; bottomInset: number; pixelRatio: number }
}

const parameters = () => new URLSearchParams(globalThis.location?.search)

/** With `?as=2` in the address, a browser is a second device: its stored data has this suffix. */
export const deviceSuffix = () => (parameters().get('as') ? `_${parameters().get('as')}` : '')

/** A random id that is made once and kept on this device. On a full phone it is a new one each time. */
export function persistentId(name: string, bytes: number): string {
  const key = name + deviceSuffix()
  const id = localStorage.getItem(key) ?? randomId(bytes)
  try {
    localStorage.setItem(key, id)
  } catch {}
  return id
}

/** So many random bytes, as hexadecimal digits. */
export const randomId = (bytes: number) => Array.from(crypto.getRandomValues(new Uint8Array(bytes)), toHex).join('')

const toHex = (byte: number) => byte.toString(16).padStart(2, '0')

export class BrowserDevice implements Device {
  readonly appVersion = import.meta.env.VITE_APP_VERSION ?? '1.0.0'
  readonly packageName = 'app.lumiq'
  readonly isIPhone = /iPhone|iPad/.test(navigator.userAgent)
  readonly osVersion =
    /(?:Android|iPhone OS|CPU OS) ([\d._]+)/.exec(navigator.userAgent)?.[1]?.replaceAll('_', '.') ?? ''
  readonly model = /Android [\d.]+; ([^;)]+)/.exec(navigator.userAgent)?.[1] ?? navigator.platform

  async getChannel() {
    return parameters().get('channel') ?? import.meta.env.VITE_CHANNEL ?? 'official'
  }

  async getId() {
    return persistentId('device_id', 8)
  }

  async isHarmonyOS() {
    return /HarmonyOS|OpenHarmony/.test(navigator.userAgent)
  }

  /** Measures the app's frame: on a computer it is narrower than the window. */
  measure() {
    const frame = document.getElementById('app')!
    const style = getComputedStyle(frame)
    return {
      width: frame.clientWidth,
      height: frame.clientHeight,
      // The style sheet puts the safe areas there: a script cannot ask for them otherwise.
      topInset: Number.parseFloat(style.scrollPaddingTop) || 0,
      bottomInset: Number.parseFloat(style.scrollPaddingBottom) || 0,
      pixelRatio: devicePixelRatio,
    }
  }
}
