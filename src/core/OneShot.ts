/** A promise that is settled from outside by `complete`, once. */
export class OneShot<T = void> {
  isDone = false
  readonly done: Promise<T>
  private settle!: (value: T) => void

  constructor() {
    this.done = new Promise((settle) => {
      this.settle = settle
    })
  }

  complete = (value: T) => {
    this.isDone = true
    this.settle(value)
  }
}
