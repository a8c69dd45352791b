import { constellationName, constellationOf } from '../../core/constellation'

interface Props {
  birthday: number
  class?: string
}

/** The sign under which somebody was born; nothing while their birthday is not known. */
export function ConstellationTag({ birthday, class: look = 'text-12 text-muted' }: Props) {
  const sign = constellationOf(birthday)
  if (!sign) return null
  return (
    <span class={`inline-flex h-16 shrink-0 items-center gap-2 whitespace-nowrap ${look}`}>
      {sign.symbol}
      {constellationName(sign)}
    </span>
  )
}
