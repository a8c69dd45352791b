import './avatar.css'

interface Props {
  size: number
  isYellow?: boolean
  /** Stands still: for what is not seen now. */
  isPaused?: boolean
}

/** Three dancing bars that mark a live party or a voice that plays, in the colour of the text around them. */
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
