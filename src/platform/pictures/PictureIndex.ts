import type { Database } from '@sqlite.org/sqlite-wasm'

const DAY_MS = 24 * 3600 * 1000
const LIMITS = { bytes: 64 * 2 ** 20, unusedMs: 30 * DAY_MS }

/** What is known of the pictures on this device: how large they are, when they were looked at, when they expire. */
export class PictureIndex {
  constructor(
    private database: Database,
    private limits = LIMITS,
  ) {
    database.exec(`CREATE TABLE IF NOT EXISTS pictures (
      address TEXT PRIMARY KEY,
      size INTEGER NOT NULL,
      used_at INTEGER NOT NULL,
      expires_at INTEGER NOT NULL
    ) WITHOUT ROWID`)
  }

  /** Each address, and when its picture expires. */
  all = () => this.database.selectArrays('SELECT address, expires_at FROM pictures') as [string, number][]

  add = (address: string, size: number, expiresAt: number) =>
    this.run('INSERT OR REPLACE INTO pictures VALUES (?, ?, ?, ?)', address, size, Date.now(), expiresAt)

  remove = (address: string) => this.run('DELETE FROM pictures WHERE address = ?', address)

  /** Many at once: each change of its own would wait for the disk. */
  noteUses(uses: ReadonlyMap<string, number>) {
    this.database.transaction(() => {
      for (const [address, at] of uses) this.run('UPDATE pictures SET used_at = ? WHERE address = ?', at, address)
    })
  }

  /** What has expired, what nobody looked at for long, and beyond the size what was looked at longest ago. */
  outdated(): string[] {
    const now = Date.now()
    return this.database.selectValues(
      `SELECT address FROM (
        SELECT *, sum(size) OVER (ORDER BY used_at DESC, address) AS so_far FROM pictures
      ) WHERE expires_at <= ? OR used_at <= ? OR so_far > ?`,
      [now, now - this.limits.unusedMs, this.limits.bytes],
    ) as string[]
  }

  private run(sql: string, ...values: (string | number)[]) {
    this.database.exec(sql, { bind: values })
  }
}
