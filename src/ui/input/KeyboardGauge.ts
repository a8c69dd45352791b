/** The part of the app that can be seen. */
interface Viewport {
  width: number
  height: number
  /** The person is in a text field: nothing else brings a keyboard. */
  isTyping: boolean
}

/** Whatever takes less is the browser's address bar, which comes and goes as well. */
const LOWEST_KEYBOARD = 100

/** Works out the height of the keyboard from how the visible part of the app changes. No browser tells it. */
export class KeyboardGauge {
  private width = 0
  /** The height without a keyboard. */
  private fullHeight = 0
  private keyboard = 0

  measure({ width, height, isTyping }: Viewport): number {
    const taken = this.fullHeight - height
    const isKeyboard = width === this.width && taken > LOWEST_KEYBOARD && (isTyping || this.keyboard > 0)
    this.keyboard = isKeyboard ? taken : 0
    if (!isKeyboard) [this.width, this.fullHeight] = [width, height]
    return this.keyboard
  }
}
