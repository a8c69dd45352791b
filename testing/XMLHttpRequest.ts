/** As much of the browser's own as uploads need: Node has none. */
class NodeRequest {
  readonly upload: { onprogress?: (event: { loaded: number }) => void } = {}
  onload?: () => void
  onerror?: () => void
  onabort?: () => void
  status = 0
  statusText = ''
  responseText = ''
  private address = ''
  private readonly how = { method: '', headers: {} as Record<string, string> }
  private readonly attempt = new AbortController()

  open(method: string, address: string) {
    this.how.method = method
    this.address = address
  }
  setRequestHeader(name: string, value: string) {
    this.how.headers[name] = value
  }
  abort() {
    this.attempt.abort()
  }

  async send(body?: Blob) {
    try {
      const answer = await fetch(this.address, { ...this.how, body, signal: this.attempt.signal })
      this.responseText = await answer.text()
      this.status = answer.status
      this.statusText = answer.statusText
    } catch {
      return this.attempt.signal.aborted ? this.onabort?.() : this.onerror?.()
    }
    if (body) this.upload.onprogress?.({ loaded: body.size })
    this.onload?.()
  }
}

Object.assign(globalThis, { XMLHttpRequest: NodeRequest })
