import { textDisplayLength } from './textDisplayLength'

const LONGEST = 20

/**
 * How long a new title of a room may be, in display units. A room is named after its owner at first, which may take more:
 * such a title can be changed without being shortened.
 */
export const longestTitleAfter = (title: string) => Math.max(LONGEST, textDisplayLength(title))
