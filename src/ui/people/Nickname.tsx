import { splitEmoji } from './splitEmoji'

interface Props {
  name?: string
  isVip?: boolean
  /** Otherwise a long one takes two. */
  isOneLine?: boolean
  class?: string
}

/** Somebody's name. Those who are VIP have a golden one. */
export const Nickname = ({ name, isVip, isOneLine, class: look = '' }: Props) => (
  <span
    dir="auto"
    class={`${isOneLine ? 'line-clamp-1 text-left break-all' : 'line-clamp-2'} max-w-full wrap-anywhere ${isVip ? 'bg-linear-to-r from-[#ffc291] to-accent bg-clip-text text-transparent' : ''} ${look}`}
  >
    {isVip && name ? golden(name) : name}
  </span>
)

/** Golden letters are holes in front of a gradient. An emoji would be a mere blot there: it is drawn itself. */
const golden = (name: string) =>
  splitEmoji(name).map((part, at) =>
    at % 2 ? (
      <span key={at} class="text-white">
        {part}
      </span>
    ) : (
      part
    ),
  )
