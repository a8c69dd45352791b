import { AppImage } from '../picture/AppImage'

interface Props {
  icon: string
  /** Says what the icon does, for who does not see it. */
  alt?: string
  text?: string | number | null
  /** Its colours: `bg-male/10 text-male`. */
  class: string
}

/** A small mark beside a name: an icon, and a word or a number. */
export const IconTextTag = ({ icon, alt, text, class: look }: Props) => (
  <span
    class={`inline-flex h-16 shrink-0 items-center gap-2 rounded-8 pl-1 font-number text-12 font-medium ${look}`}
    style={{ paddingRight: (text ?? '') === '' ? '1px' : '6px' }}
  >
    <AppImage source={icon} width={14} height={14} alt={alt} />
    {text}
  </span>
)
