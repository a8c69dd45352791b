import type { ComponentChildren } from 'preact'

const METALS = ['#ffc940', '#c9d3e6', '#e0a070']

/** The colour of gold, silver or bronze; undefined from the fourth place on. */
export const medalColor = (place: number) => METALS[place - 1]

/** Puts a gold, silver or bronze frame around the avatars of the first three. */
export function GuardFrame({ place, size, children }: { place: number; size: number; children: ComponentChildren }) {
  const metal = medalColor(place)
  return (
    <span
      class="relative grid shrink-0 place-items-center rounded-full"
      style={{
        width: `${size}px`,
        height: `${size}px`,
        background: metal && `conic-gradient(from 40deg, ${metal}, #fff, ${metal}, ${metal}66, ${metal})`,
      }}
    >
      {children}
      {metal && (
        <b
          class="absolute -bottom-2 grid h-16 min-w-16 place-items-center rounded-8 px-4 font-number text-10 text-page"
          style={{ background: metal }}
        >
          {place}
        </b>
      )}
    </span>
  )
}
