import type { LTBoxedPrise, LTPrisesModel } from '../../models/luckyTree'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  prize: LTPrisesModel | LTBoxedPrise
  isLarge?: boolean
  /** The bare name: there is always one of it. */
  isSingle?: boolean
  class?: string
}

/** Something to win: its picture, its name, how many, and what one of it is worth. */
export const PrizeCell = ({ prize, isLarge = false, isSingle = false, class: look = '' }: Props) => {
  const { name, icon, num, price } = prize
  const isBox = 'isBox' in prize && prize.isBox
  return (
    <div class={`flex flex-col items-center ${isLarge ? 'max-w-180 text-14' : 'w-72 text-12'} ${look}`}>
      <span class={`prize-tile ${isLarge ? 'size-128' : 'size-64'}`}>
        <AppImage class="size-full" source={icon} fit="contain" />
      </span>
      <span class="mt-8 line-clamp-2 text-center" data-name="prize">
        {num < 2 || isSingle ? name : `${name} ×${num}`}
      </span>
      <span class={`mt-4 flex items-center gap-4 ${isBox || price < 1 ? 'invisible' : ''}`}>
        <Diamond size={14} />
        <span class="font-number opacity-70">{price}</span>
      </span>
    </div>
  )
}
