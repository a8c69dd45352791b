import type { Database } from '@sqlite.org/sqlite-wasm'

const DAY_MS = 24 * 3600 * 1000
const LIMITS = { bytes: 64 * 2 ** 20, unusedMs: 30 * DAY_MS }

/** The list of pictures kept on this device: their size, when they were last seen, and when they expire. */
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

  /** Takes many at once, since each transaction waits for the disk. */
  noteUses(uses: ReadonlyMap<string, number>) {
    this.database.transaction(() => {
      for (const [address, at] of uses) this.run('UPDATE pictures SET used_at = ? WHERE address = ?', at, address)
    })
  }

  /** Pictures to delete: expired ones, those unseen for long and, when all are too large, those seen longest ago. */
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
