/** What the person lets the app use. Photos need no permission: the person chooses them in the system's own picker. */
export const permissions = {
  /** Whether notifications could be turned on. On an iPhone only apps on the home screen have them. */
  async lacksNotifications(): Promise<boolean> {
    return !!globalThis.Notification && (await permissions.status('notification')) !== 'granted'
  },

  async status(type: PermissionType): Promise<PermissionStatus> {
    const name = BROWSER_NAMES[type]
    if (!name) return type === 'photos' || type === 'storage' ? 'granted' : 'denied'
    const answer = await navigator.permissions?.query({ name: name as PermissionName }).catch(() => null)
    const status = answer ? FROM_BROWSER[answer.state] : 'ask'
    return status === 'ask' && allowed.has(type) ? 'granted' : status
  },

  async request(type: PermissionType): Promise<PermissionStatus> {
    try {
      if (type === 'camera' || type === 'microphone') {
        const stream = await navigator.mediaDevices.getUserMedia(type === 'camera' ? { video: true } : { audio: true })
        for (const track of stream.getTracks()) track.stop()
        allowed.add(type)
      } else if (type === 'notification') {
        await Notification.requestPermission()
      } else if (type === 'location') {
        await new Promise((found, refused) => navigator.geolocation.getCurrentPosition(found, refused))
      }
    } catch {
      // Refused: the new status tells.
    }
    return permissions.status(type)
  },

  /** Opens this app's page in the system's settings. Null in a browser, which has them beside the address. */
  openSettings: null as (() => void) | null,
}

export type PermissionType =
  | 'photos'
  | 'camera'
  | 'microphone'
  | 'location'
  | 'notification'
  | 'contacts'
  | 'calendar'
  | 'storage'
  | 'phone'
  | 'sms'

/** `ask`: the person has not been asked yet. */
export type PermissionStatus = 'granted' | 'ask' | 'denied'

const FROM_BROWSER: Record<PermissionState, PermissionStatus> = { granted: 'granted', prompt: 'ask', denied: 'denied' }
const BROWSER_NAMES: Partial<Record<PermissionType, string>> = {
  camera: 'camera',
  microphone: 'microphone',
  location: 'geolocation',
  notification: 'notifications',
}

// What was allowed since the start: some browsers still say "ask" afterwards.
const allowed = new Set<PermissionType>()
