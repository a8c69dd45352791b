/** What of the app can be seen. */
interface Sight {
  width: number
  height: number
  /** The person is in a text field: nothing else brings a keyboard. */
  isTyping: boolean
}

/** The address bar of a browser comes and goes as well, but takes less. */
const LEAST = 100

/** Tells from what can be seen how much of it a keyboard has taken. No browser says it itself. */
export class KeyboardGauge {
  private width = 0
  /** As high as it was without a keyboard. */
  private whole = 0
  private keyboard = 0

  measure({ width, height, isTyping }: Sight): number {
    const taken = this.whole - height
    const isKeyboard = width === this.width && taken > LEAST && (isTyping || this.keyboard > 0)
    this.keyboard = isKeyboard ? taken : 0
    if (!isKeyboard) [this.width, this.whole] = [width, height]
    return this.keyboard
  }
}
