import { ofLogin } from '../../core/ofLogin'

/** What one has begun to write, by whom it is for. The next account finds nothing of it. */
export const chatDrafts = ofLogin(() => new Map<number, string>())
