import { render } from 'preact'
import { showPage } from '../../src/ui/layers/open'
import { UserAvatar } from '../../src/ui/people/UserAvatar'

interface Person {
  userId: number
  nickname: string
  avatar: string
}

/** What a tap on a face opens at the least: a photo and a name over a page. */
function showPlainly({ nickname, avatar }: Person) {
  const place = document.body.appendChild(document.createElement('div'))
  render(
    <div class="personal-page fixed inset-0 z-50 bg-page">
      <div class="photo-stage">
        <img src={avatar} alt="" />
      </div>
      {nickname}
    </div>,
    place,
  )
  return place
}

/** Opens a page with somebody's face on it, and a button that shows the same person plainly. */
export const showFace = (person: Person) =>
  void showPage('bench_face', () => (
    <div class="grid h-full place-items-center">
      <UserAvatar user={{ ...person, nickname: 'FACE', avatar: '' }} size={48} />
      <button
        type="button"
        onClick={() => {
          const place = showPlainly(person)
          setTimeout(() => place.remove(), 100)
        }}
      >
        PLAIN
      </button>
    </div>
  ))
