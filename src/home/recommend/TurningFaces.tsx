import { useEffect, useState } from 'preact/hooks'
import { Face } from '../../ui/people/UserAvatar'

const REST_MS = 3000
/** Fewer stand still. */
const FEWEST_TO_TURN = 3
/** From the avatar that has just left to the one that comes next. */
const PLACES = [0, 1, 2, 3, 4]

/** The avatars of people in a room, who take turns in the middle. */
export function TurningFaces({ avatars }: { avatars: readonly string[] }) {
  const [turns, setTurns] = useState(0)
  const isTurning = avatars.length >= FEWEST_TO_TURN
  useEffect(() => {
    if (!isTurning) return
    const timer = setInterval(() => setTurns((before) => before + 1), REST_MS)
    return () => clearInterval(timer)
  }, [isTurning])
  if (!isTurning) {
    return avatars.map((avatar) => <Face key={avatar} source={avatar} size={24} borderWidth={1} />)
  }
  return (
    <span class="turning-faces">
      {PLACES.map((place) => (
        <span key={turns + place} data-place={place}>
          <Face source={avatars[(turns + place) % avatars.length]} size={24} borderWidth={1} />
        </span>
      ))}
    </span>
  )
}
