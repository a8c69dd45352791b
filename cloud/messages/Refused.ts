import { ImCode } from '../../src/models/im'
import type { CloudText } from '../texts'

/** Thrown to refuse what came over a message connection. It undoes the step. The app shows `desc`. */
export class Refused extends Error {
  constructor(
    readonly words: CloudText | '' = '',
    readonly code: number = ImCode.refused,
  ) {
    super(words)
  }
}
