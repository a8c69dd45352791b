import { ImCode } from '../../src/models/im'

/** Thrown to refuse what came over a message line. It undoes the step. The app shows `desc`. */
export class Refused extends Error {
  constructor(
    desc = '',
    readonly code: number = ImCode.refused,
  ) {
    super(desc)
  }
}
