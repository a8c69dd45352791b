export type NetworkKind = 'none' | 'wifi' | 'mobile' | 'ethernet' | 'bluetooth' | 'vpn' | 'other'

/** Which network is up, and whether anything can be reached through it. */
export interface NetworkDoor {
  networks(): Promise<readonly NetworkKind[]>
  onNetworks(hear: (kinds: readonly NetworkKind[]) => void): () => void
  /** Whether one of several known servers answers. */
  isReachable(): Promise<boolean>
  interfaceNames(): Promise<readonly string[]>
}

const PROBE_MS = 3000
const KINDS: Record<string, NetworkKind> = {
  wifi: 'wifi',
  cellular: 'mobile',
  ethernet: 'ethernet',
  bluetooth: 'bluetooth',
}

/** Phones tell what kind of network they use; other devices and some browsers do not. */
const connection = () => (navigator as { connection?: EventTarget & { type?: string } }).connection

export class BrowserNetwork implements NetworkDoor {
  constructor(private probes: readonly string[]) {}

  async networks() {
    return [this.current()]
  }

  onNetworks(hear: (kinds: readonly NetworkKind[]) => void) {
    let last = this.current()
    // "change" also comes when only the speed has changed.
    const listen = () => {
      const kind = this.current()
      if (kind !== last) hear([kind])
      last = kind
    }
    const events: [EventTarget | undefined, string][] = [
      [globalThis, 'online'],
      [globalThis, 'offline'],
      [connection(), 'change'],
    ]
    for (const [target, name] of events) target?.addEventListener(name, listen)
    return () => {
      for (const [target, name] of events) target?.removeEventListener(name, listen)
    }
  }

  async isReachable() {
    const answers = this.probes.map(async (address) => {
      const answer = await fetch(address, { cache: 'no-store', signal: AbortSignal.timeout(PROBE_MS) })
      if (answer.status !== 200) throw new Error(String(answer.status))
    })
    return Promise.any(answers).then(
      () => true,
      () => false,
    )
  }

  // A page sees no network interfaces, and so no tunnel.
  async interfaceNames() {
    return []
  }

  private current(): NetworkKind {
    if (!navigator.onLine) return 'none'
    return KINDS[connection()?.type ?? 'wifi'] ?? 'other'
  }
}
