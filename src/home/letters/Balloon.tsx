/*
 * Layers a flame picture over a balloon picture in one box of fixed proportions.
 */
import type { Ref } from 'preact'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  image: string
  isLit?: boolean
  /**
   * Has to give the box a width or a height: both pictures are positioned absolutely and so add no
   * size of their own.
   */
  class: string
  ref?: Ref<HTMLDivElement>
}

/** The balloon that a letter hangs from, and its flame. */
export const Balloon = ({ image, isLit = true, class: look, ref }: Props) => (
  <div ref={ref} class={`relative aspect-82/100 shrink-0 ${look}`}>
    <AppImage class="absolute inset-0 size-full" source={image} fit="contain" />
    {isLit && (
      <AppImage
        class="balloon-glow absolute inset-0 size-full"
        source="assets/images/home/balloon_fire.png"
        fit="contain"
      />
    )}
  </div>
)
