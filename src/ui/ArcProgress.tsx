interface Props {
  /** From 0 to 1. */
  value: number
  size: number
  /** In radians, from three o'clock on; a whole ring from the top unless said otherwise. */
  startAngle?: number
  sweepAngle?: number
  stroke?: number
  color?: string
  trackColor?: string
  /** How long the arc takes to move to a new value. */
  glideMs?: number
}

/** Progress drawn as an arc or a ring. */
export function ArcProgress({
  value,
  size,
  startAngle = -Math.PI / 2,
  sweepAngle = Math.PI * 2,
  stroke = 4,
  color = 'var(--color-accent)',
  trackColor,
  glideMs,
}: Props) {
  const part = Math.min(1, Math.max(0, value))
  const radius = (size - stroke) / 2
  const arc = (length: number) => ({
    cx: size / 2,
    cy: size / 2,
    r: radius,
    fill: 'none',
    'stroke-width': stroke,
    'stroke-linecap': 'round' as const,
    style: {
      strokeDasharray: `${radius * length} ${radius * Math.PI * 2}`,
      transition: glideMs ? `stroke-dasharray ${glideMs}ms` : undefined,
    },
  })
  return (
    <svg class="block shrink-0" width={size} height={size} role="progressbar" aria-valuenow={Math.round(part * 100)}>
      <g transform={`rotate(${(startAngle * 180) / Math.PI} ${size / 2} ${size / 2})`}>
        {trackColor && <circle {...arc(sweepAngle)} stroke={trackColor} />}
        {/* At 0 the round cap would show as a dot. */}
        {part > 0 && <circle {...arc(sweepAngle * part)} stroke={color} />}
      </g>
    </svg>
  )
}
