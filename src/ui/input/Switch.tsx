/**
 * Draws a switch that keeps no state: a tap passes the opposite of `isOn` to `onChange`, and the
 * knob moves only once the parent renders it with the new value.
 */
interface Props {
  isOn: boolean
  /** Without it the switch cannot be moved. */
  onChange?: ((isOn: boolean) => unknown) | null
  label: string
}

export const Switch = ({ isOn, onChange, label }: Props) => (
  <button
    type="button"
    role="switch"
    aria-checked={isOn}
    aria-label={label}
    disabled={!onChange}
    class={`h-28 w-48 shrink-0 rounded-14 p-2 transition-colors disabled:opacity-40 ${isOn ? 'bg-accent' : 'bg-white/20'}`}
    onClick={() => void onChange?.(!isOn)}
  >
    <span class={`block size-24 rounded-12 bg-white transition-transform ${isOn ? 'translate-x-20' : ''}`} />
  </button>
)
