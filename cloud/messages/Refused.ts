import { ImCode } from '../../src/models/im'

/** What was refused has changed nothing. Its words can be shown. */
export class Refused extends Error {
  constructor(
    desc = '',
    readonly code: number = ImCode.refused,
  ) {
    super(desc)
  }
}
