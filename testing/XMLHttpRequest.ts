/** `XMLHttpRequest` for Node, which has none: as much of it as uploads need. */
class NodeRequest {
  readonly upload: { onprogress?: (event: { loaded: number }) => void } = {}
  onload?: () => void
  onerror?: () => void
  onabort?: () => void
  status = 0
  statusText = ''
  responseText = ''
  private address = ''
  private readonly request = { method: '', headers: {} as Record<string, string> }
  /**
   * Lasts as long as the object: after `abort()`, another `send` ends in `onabort` too.
   */
  private readonly attempt = new AbortController()

  open(method: string, address: string) {
    this.request.method = method
    this.address = address
  }
  setRequestHeader(name: string, value: string) {
    this.request.headers[name] = value
  }
  abort() {
    this.attempt.abort()
  }

  async send(body?: Blob) {
    try {
      const answer = await fetch(this.address, { ...this.request, body, signal: this.attempt.signal })
      // Read before `status` is set, so an answer that breaks off midway leaves `status` at 0 and
      // ends in `onerror`.
      this.responseText = await answer.text()
      this.status = answer.status
      this.statusText = answer.statusText
    } catch {
      // `fetch` rejects for an abort and a lost network alike, and the signal tells them apart. An
      // answer such as 500 doesn't reject and reaches `onload`.
      return this.attempt.signal.aborted ? this.onabort?.() : this.onerror?.()
    }
    if (body) this.upload.onprogress?.({ loaded: body.size })
    this.onload?.()
  }
}

Object.assign(globalThis, { XMLHttpRequest: NodeRequest })
