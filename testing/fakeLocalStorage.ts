/** An empty `localStorage`. As in a browser, its entries are its own properties. */
export const fakeLocalStorage = (isFull = () => false): Record<string, string> =>
  Object.create({
    getItem(this: Record<string, string>, name: string) {
      return this[name] ?? null
    },
    setItem(this: Record<string, string>, name: string, text: string) {
      if (isFull()) throw new DOMException('full', 'QuotaExceededError')
      this[name] = text
    },
    removeItem(this: Record<string, string>, name: string) {
      delete this[name]
    },
  })
