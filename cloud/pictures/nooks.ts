import { glow, gradient, times } from './svg'

/** "ff87c5": the background of a couple's nook, an attic in that colour. Its middle is left free for the two. */
export function paintNook(colour: string): string | null {
  if (!/^[0-9a-f]{6}$/.test(colour)) return null
  const tint = (opacity: number) => `fill="#${colour}" fill-opacity="${opacity}"`
  const roof = `M-8 ${EAVES + 8}L${RIDGE.join(' ')} 383 ${EAVES + 8}`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="375" height="358" viewBox="0 0 375 358" preserveAspectRatio="xMidYMid slice">
${gradient('wall', [`#${colour}`, '#ffffff'])}${glow('lit', '#fff3c4', 0.9)}${glow('lamp', '#fff3c4', 0.8)}
<path fill="#fff" d="M0 0h375v358H0z"/><path fill="url(#wall)" fill-opacity=".42" d="M0 0h375v358H0z"/>
<path ${tint(0.28)} d="M0 0h375v${EAVES}L${RIDGE.join(' ')} 0 ${EAVES}z"/>
<path fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="7" d="${roof}"/>${times(6, (at) => light(0.3 + at * 0.12))}
<path fill="#fff" fill-opacity=".75" d="M0 300h375v58H0z"/><ellipse cx="187.5" cy="304" rx="176" ry="26" ${tint(0.16)}/>
<circle cx="352" cy="222" r="46" fill="url(#lamp)"/><path ${tint(0.45)} d="M340 232l6-22h12l6 22zM351 232h2v72h-2zM343 304h18v3h-18z"/>
<path ${tint(0.45)} d="M12 284h20l-3 22H15zM21 284c-14-8-16-24-12-34 8 6 12 18 13 34zM23 284c-1-18 2-34 8-42 5 14 2 32-8 42zM24 284c4-12 10-18 17-20 0 10-6 18-17 20z"/>
</svg>`
}

const RIDGE = [187.5, -46] as const
const EAVES = 118

/** A light on each side of the roof, between its ridge (0) and its eaves (1). */
const light = (share: number) => {
  const [x, y] = [RIDGE[0] * share, RIDGE[1] + (EAVES - RIDGE[1]) * share + 9]
  return [RIDGE[0] - x, RIDGE[0] + x]
    .map(
      (at) => `<circle cx="${at}" cy="${y}" r="9" fill="url(#lit)"/><circle cx="${at}" cy="${y}" r="2.5" fill="#fff"/>`,
    )
    .join('')
}
