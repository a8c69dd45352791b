import type { Database } from '@sqlite.org/sqlite-wasm'

const DAY_MS = 24 * 3600 * 1000
const LIMITS = { bytes: 64 * 2 ** 20, unusedMs: 30 * DAY_MS }

export interface KeptPicture {
  /** The name of its file. */
  file: string
  /** Its media type: without it the browser does not draw an SVG. */
  kind: string
  size: number
}

/** What is known of the pictures on this device: which file belongs to an address, and how long it may stay. */
export class PictureIndex {
  private uses = new Map<string, number>()

  constructor(
    private database: Database,
    private limits = LIMITS,
  ) {
    database.exec(`CREATE TABLE IF NOT EXISTS pictures (
      address TEXT PRIMARY KEY,
      file TEXT NOT NULL,
      kind TEXT NOT NULL,
      size INTEGER NOT NULL,
      used_at INTEGER NOT NULL,
      expires_at INTEGER NOT NULL
    ) WITHOUT ROWID`)
  }

  addresses = () => this.database.selectValues('SELECT address FROM pictures') as string[]
  files = () => this.database.selectValues('SELECT file FROM pictures') as string[]

  add(address: string, { file, kind, size }: KeptPicture, lastsMs: number) {
    const now = Date.now()
    this.run('INSERT OR REPLACE INTO pictures VALUES (?, ?, ?, ?, ?, ?)', address, file, kind, size, now, now + lastsMs)
  }

  /** Finds a picture that is about to be shown, and writes nothing: `saveUses` does it later for many at once. */
  use(address: string): KeptPicture | null {
    const now = Date.now()
    this.uses.set(address, now)
    const sql = 'SELECT file, kind, size FROM pictures WHERE address = ? AND expires_at > ?'
    return (this.database.selectObject(sql, [address, now]) as unknown as KeptPicture) ?? null
  }

  saveUses() {
    this.database.transaction(() => {
      for (const [address, at] of this.uses) this.run('UPDATE pictures SET used_at = ? WHERE address = ?', at, address)
    })
    this.uses.clear()
  }

  remove = (address: string) => this.run('DELETE FROM pictures WHERE address = ?', address)

  /** Forgets what has expired, what nobody looked at for long, and beyond the size what was used longest ago. */
  cleanUp() {
    this.saveUses()
    const now = Date.now()
    this.run('DELETE FROM pictures WHERE expires_at <= ? OR used_at <= ?', now, now - this.limits.unusedMs)
    this.run(
      `DELETE FROM pictures WHERE address IN (
        SELECT address FROM (SELECT address, sum(size) OVER (ORDER BY used_at DESC, address) AS so_far FROM pictures)
        WHERE so_far > ?
      )`,
      this.limits.bytes,
    )
  }

  private run(sql: string, ...values: (string | number)[]) {
    this.database.exec(sql, { bind: values })
  }
}
