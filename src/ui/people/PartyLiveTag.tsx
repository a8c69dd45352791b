import './avatar.css'

interface Props {
  size: number
  isYellow?: boolean
  /** Stands still: for what is not seen now. */
  isPaused?: boolean
}

/** The sign of a party that is going on, or of a voice that is heard: in the colour of the text around it. */
export const PartyLiveTag = ({ size, isYellow, isPaused }: Props) => (
  <span
    class={`live-tag ${isPaused ? 'is-paused' : ''}`}
    style={{ width: `${size}px`, height: `${size}px`, color: isYellow ? '#ffd24a' : undefined }}
  >
    <i />
    <i />
    <i />
  </span>
)
