interface Props {
  text: string | number
  /** Of the letters; by default that of the text around. */
  color?: string
  strokeColor?: string
  /** Half of it is seen around each letter. */
  strokeWidth?: number
  class?: string
}

const DIRECTIONS = [-1, 0, 1].flatMap((x) => [-1, 0, 1].map((y) => [x, y] as const))

/** Text with an outline: it stays readable over any picture. */
export function StrokedText({
  text,
  color,
  strokeColor = 'var(--color-page)',
  strokeWidth = 2,
  class: look = '',
}: Props) {
  const half = strokeWidth / 2
  const textShadow = DIRECTIONS.map(([x, y]) => `${x * half}px ${y * half}px ${strokeColor}`).join()
  return (
    <span class={`whitespace-nowrap ${look}`} style={{ color, textShadow }}>
      {text}
    </span>
  )
}
