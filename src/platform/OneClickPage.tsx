/*
 * Draws the page on which a person agrees to log in with the shown number, and reports the choice
 * through callbacks while leaving its own closing to the caller. The tick gates the login button:
 * without it a tap only brings up the hint and shakes the terms line, with it the tap locks the
 * button and calls `onAgree`. Switching to another number needs no tick. A tapped term opens above
 * the page within the same component, so the tick survives the reading.
 */
import { useRef, useState } from 'preact/hooks'

/** The carrier's login page: the number, a login button, a button for another number, and the terms to tick first. */
export function OneClickPage({ config, number, onAgree, onSwitch }: Props) {
  const [isTicked, setTicked] = useState(false)
  // Stays true after the first tap without a tick, so unticking later brings the hint back at
  // once.
  const [isAsked, setAsked] = useState(false)
  const [isSent, setSent] = useState(false)
  const [reading, setReading] = useState<OneClickPageConfig['terms'][number] | null>(null)
  const line = useRef<HTMLDivElement>(null)
  const agree = () => {
    if (!isTicked) {
      setAsked(true)
      // Six keyframes spread evenly over 360 ms, so 72 ms apart. The line starts and ends at 0 and
      // does not jump.
      const steps = [0, -8, 8, -6, 6, 0].map((x) => ({ transform: `translateX(${x}px)` }))
      line.current?.animate(steps, 360)
      return
    }
    // The lock shows only with the next render. A second tap before that calls `onAgree` again,
    // which changes nothing in `BrowserOneClickLogin`, as its promise is settled already.
    setSent(true)
    onAgree()
  }
  // Both blocks are placed from the bottom, plus the safe area: the buttons end at 162px and the
  // terms begin at 150px, which leaves 12px between them whatever the height of the screen.
  return (
    <div
      class="outside-page"
      role="dialog"
      aria-label={config.authText}
      style={{ backgroundImage: `url("${config.background}")` }}
    >
      <div class="absolute inset-x-[calc(32*var(--scale))] bottom-[calc(162px+env(safe-area-inset-bottom))] text-center">
        <p class="h-54 font-number text-28 font-semibold tracking-wide">{number}</p>
        <button
          type="button"
          class={`h-56 w-full rounded-20 text-16 font-semibold transition-colors disabled:opacity-60 ${isTicked ? 'bg-accent' : 'bg-[#4a4658] text-white/60'}`}
          disabled={isSent}
          onClick={agree}
        >
          {config.authText}
        </button>
        <button type="button" class="mt-20 h-48 w-full text-16 text-white/80" onClick={onSwitch}>
          {config.switchText}
        </button>
      </div>
      <div class="absolute inset-x-16 top-[calc(100%-150px-env(safe-area-inset-bottom))]">
        <div ref={line} class="relative flex flex-wrap items-center justify-center text-12 text-white/70">
          <p class="tip-bubble appearing absolute top-full empty:hidden" role="status">
            {isAsked && !isTicked && config.askText}
          </p>
          <button
            type="button"
            class="flex items-center gap-4 py-12 pr-4 pl-12"
            role="checkbox"
            aria-checked={isTicked}
            onClick={() => setTicked(!isTicked)}
          >
            <img src={isTicked ? config.checkedImage : config.uncheckedImage} alt="" width={16} height={16} />
            {config.agree}
          </button>
          {config.terms.map((term, at) => (
            <span key={term.name} class="whitespace-pre">
              {at > 0 && config.and}
              <button type="button" class="py-12 text-white" onClick={() => setReading(term)}>
                {term.name}
              </button>
            </span>
          ))}
        </div>
      </div>
      {reading && (
        <div class="absolute inset-0 flex flex-col bg-page pt-safe">
          <button type="button" class="h-52 px-16 text-start text-16 font-semibold" onClick={() => setReading(null)}>
            ‹ {reading.name}
          </button>
          <iframe class="flex-1" src={reading.url} title={reading.name} sandbox="" />
        </div>
      )}
    </div>
  )
}

/** The texts and pictures that the app may set on the service's page. */
export interface OneClickPageConfig {
  background: string
  authText: string
  switchText: string
  /** Asks the person to tick the terms first. */
  askText: string
  agree: string
  /** The word between two terms. */
  and: string
  /**
   * The names must differ, since they are the keys of the list. `and` goes before each term but
   * the first.
   */
  terms: readonly { name: string; url: string }[]
  checkedImage: string
  uncheckedImage: string
}

interface Props {
  config: OneClickPageConfig
  number: string
  onAgree: () => void
  onSwitch: () => void
}
