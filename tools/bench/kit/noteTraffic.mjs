/** Notes what comes for the wanted requests of a context. Call the result, while that is open, for its kilobytes. */
export function noteTraffic(context, isWanted) {
  const loaded = []
  context.on('requestfinished', (request) => {
    if (isWanted(request)) loaded.push(request)
  })
  return async () => {
    const sizes = await Promise.all(loaded.map((request) => request.sizes()))
    return sizes.reduce((sum, size) => sum + size.responseBodySize + size.responseHeadersSize, 0) / 1000
  }
}
