/** What the phone says about itself. */
export interface HostDevice {
  readonly model: string
  readonly osVersion: string
  readonly appVersion: string
  readonly packageName: string
  getChannel(): Promise<unknown>
  getId(): Promise<string | null>
  isHarmonyOS(): Promise<boolean>
  measure(): { width: number; height: number; topInset: number; bottomInset: number; pixelRatio: number }
}

const parameters = () => new URLSearchParams(globalThis.location?.search)

/** `?as=2` in the address keeps a second device in the same browser. */
export const deviceSuffix = () => (parameters().get('as') ? `_${parameters().get('as')}` : '')

/** An id that is drawn once and stays with this device. */
export function lastingId(name: string, bytes: number): string {
  const key = name + deviceSuffix()
  const id = localStorage.getItem(key) ?? drawId(bytes)
  localStorage.setItem(key, id)
  return id
}

export const drawId = (bytes: number) => Array.from(crypto.getRandomValues(new Uint8Array(bytes)), toHex).join('')

const toHex = (byte: number) => byte.toString(16).padStart(2, '0')

export class BrowserDevice implements HostDevice {
  readonly appVersion = import.meta.env.VITE_APP_VERSION ?? '1.0.0'
  readonly packageName = 'app.lumiq'
  readonly osVersion = /Android ([\d.]+)/.exec(navigator.userAgent)?.[1] ?? ''
  readonly model = /Android [\d.]+; ([^;)]+)/.exec(navigator.userAgent)?.[1] ?? navigator.platform

  async getChannel() {
    return parameters().get('channel') ?? import.meta.env.VITE_CHANNEL ?? 'official'
  }

  async getId() {
    return lastingId('device_id', 8)
  }

  async isHarmonyOS() {
    return /HarmonyOS|OpenHarmony/.test(navigator.userAgent)
  }

  /** Of the app's frame: on a desk it is narrower than the window. */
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
