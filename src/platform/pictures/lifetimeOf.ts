const WEEK_MS = 7 * 24 * 3600 * 1000

/** How long an answer may be kept, in milliseconds: a week where the server does not say. */
export function lifetimeOf(answer: Response): number {
  const control = answer.headers.get('Cache-Control') ?? ''
  if (!answer.ok || /no-store|no-cache/.test(control)) return 0
  const seconds = /max-age=(\d+)/.exec(control)
  return seconds ? Number(seconds[1]) * 1000 : WEEK_MS
}
