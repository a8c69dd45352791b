import { fitInside, type PictureView } from '../picture/pictureView'

// How a picture grows out of its small form when the preview opens, and shrinks back into it.

const FLIGHT = { duration: 260, easing: 'cubic-bezier(0.22, 0.8, 0.26, 1)', fill: 'backwards' } as const
const OPEN = { transform: 'none', clipPath: 'inset(0px round 0px)' }

/** The small picture on the page below that carries this tag: `<span data-hero={tag}>` around it. */
export function heroOf(tag: string | undefined): HTMLElement | null {
  const all = tag ? document.querySelectorAll<HTMLElement>(`[data-hero="${CSS.escape(tag)}"]`) : []
  return all[all.length - 1] ?? null
}

/** Lets the stage grow out of the small picture, which stands in for the large one until that has come. */
export function flyOut(stage: HTMLElement, slide: HTMLElement, hero: HTMLElement) {
  const image = hero.querySelector('img')
  if (!image?.naturalWidth) return
  slide.style.background = `url("${image.currentSrc}") center / contain no-repeat`
  const place = placeOver(stage, hero, image.naturalWidth / image.naturalHeight)
  if (place) stage.animate([place, OPEN], FLIGHT)
}

/** Lets the stage shrink back into the small picture, from where the fingers left it. */
export function flyHome(stage: HTMLElement, hero: HTMLElement, ratio: number, shown: PictureView) {
  const place = placeOver(stage, hero, ratio, shown)
  if (place) stage.animate([{ clipPath: OPEN.clipPath }, place], { ...FLIGHT, fill: 'forwards' })
}

/** How the stage has to stand so that its picture covers the small one, cut as that is. */
function placeOver(
  stage: HTMLElement,
  hero: HTMLElement,
  ratio: number,
  shown: PictureView = { x: 0, y: 0, scale: 1 },
) {
  const screen = stage.parentElement!.getBoundingClientRect()
  const goal = hero.getBoundingClientRect()
  const isSeen =
    goal.bottom > screen.top && goal.top < screen.bottom && goal.right > screen.left && goal.left < screen.right
  if (!isSeen) return null
  const picture = fitInside(screen, ratio)
  const scale = Math.max(goal.width / picture.width, goal.height / picture.height) / shown.scale
  const x = middle(goal.left, goal.right) - middle(screen.left, screen.right) - shown.x * scale
  const y = middle(goal.top, goal.bottom) - middle(screen.top, screen.bottom) - shown.y * scale
  const cut = { width: goal.width / scale, height: goal.height / scale }
  const [above, beside] = [(screen.height - cut.height) / 2, (screen.width - cut.width) / 2]
  const sides = [above + shown.y, beside - shown.x, above - shown.y, beside + shown.x]
  const radius = Number.parseFloat(getComputedStyle(hero).borderRadius) / scale
  return {
    transform: `translate(${x}px, ${y}px) scale(${scale})`,
    clipPath: `inset(${sides.map((side) => `${side}px`).join(' ')} round ${radius}px)`,
  }
}

const middle = (from: number, to: number) => (from + to) / 2
