/** A record that could not be read. It names the innermost model and key, so that the server's mistake is found. */
export class ModelReadError extends Error {
  override readonly name = 'ModelReadError'

  constructor(
    readonly reader: string | null,
    readonly key: string | null,
    readonly json: unknown,
    readonly reason: string,
  ) {
    super(reason)
  }

  override toString(): string {
    const lines = [this.name as string]
    if (this.reader) lines.push(`Could not create \`${this.reader}\`.`)
    if (this.key) lines.push(`There is a problem with "${this.key}".`)
    return [...lines, this.reason].join('\n')
  }
}
