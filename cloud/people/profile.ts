/*
 * Serves what people show of themselves and what others see of them: profile, room, album and
 * counts. The two routes that change something work alike: they check the whole request, refuse it
 * with a text if a part breaks a rule, and only then replace fields of the record with
 * `world.people.change`. So a refused request leaves nothing half done. Whose record changes is
 * decided by `me.id`, not by a field of the request.
 */
import { flag, int, list, text, type Values } from '../../src/models/Model'
import { profileChanges } from '../../src/models/session'
import { SocialCounts, type UserInfoModel, UserPhotoModel } from '../../src/models/user'
import { guardiansOf } from '../gifts/givenGifts'
import { bondsOf } from '../intimacy/bonds'
import { countMoments } from '../moments/moments'
import { tellNewLook } from '../rooms/liveRoom'
import { ownRoomOf, roomInfoOf } from '../rooms/records'
import { isHere } from '../server/addresses'
import { isUploaded } from '../server/files'
import { answer, type CloudModule, isName, refuse } from '../server/http'
import { limitEach } from '../server/limitEach'
import type { CloudText } from '../texts'
import { newId, type World } from '../World'
import { countFollows, isBlockBetween, roomShownTo, userInfoFor } from './followAndBlock'
import { isAdult, isNickname, mineInfoOf, type Person } from './people'
import { soundCardFor } from './soundCards'

// What people show of themselves: name, face, album; and what others see of them.

const ALBUM_SIZE = 9
const MOST_PEOPLE_ASKED = 100

/** `profileChanges` by their names in `Person`: `shortIntro` is `intro` there, the others are called the same. */
type ChangedByThemselves = Pick<Person, 'intro' | Exclude<keyof Values<typeof profileChanges>, 'shortIntro'>>

/** A photo that was there before keeps its id, because reports name photos by it. */
function arrangeAlbum(world: World, known: readonly { id: number; url: string }[], urls: readonly string[]) {
  // Matches are taken out of a copy, so the stored album isn't touched and an id is given out
  // once. With photo 7 at url a, the urls [a, a] become photo 7 and a photo with a new id.
  const left = [...known]
  return urls.map((url) => {
    const at = left.findIndex((photo) => photo.url === url)
    return at < 0 ? { id: newId(world), url } : left.splice(at, 1)[0]!
  })
}

function userInfoWithRoom(world: World, me: Readonly<Person>, id: number): UserInfoModel | null {
  const [person, room] = [world.people.get(id), roomShownTo(world, me.id, id)]
  if (!person || person.destroyedAt !== null) return null
  return userInfoFor(world, me, person).with({ roomInfo: room ? roomInfoOf(room) : null })
}

export const profile: CloudModule = {
  serve(api, world) {
    api.get('/v1/user/self', {}, (me) => {
      return answer(mineInfoOf(me).with({ ...countFollows(world, me.id), roomId: ownRoomOf(world, me.id)?.id }))
    })

    const asked = { user_id: int, include_room: flag, include_sound_card: flag }
    api.get('/v1/user/detail', asked, (me, { userId, includeRoom, includeSoundCard }) => {
      const info = userInfoWithRoom(world, me, userId)
      // When there is no info but the record is still in the table, the account was destroyed;
      // hence two texts.
      if (!info) return refuse(world.people.has(userId) ? '对方账号不存在' : '用户不存在')
      return answer(
        info.with({
          roomInfo: includeRoom ? info.roomInfo : null,
          soundCard: includeSoundCard ? soundCardFor(world, me.id, userId) : null,
        }),
      )
    })

    api.get('/v1/user/batch_query', { user_ids: text }, (me, { userIds }) => {
      // Whatever stands after the hundredth id is dropped silently, and a part that isn't a number
      // becomes 0.
      const ids = userIds.split(',', MOST_PEOPLE_ASKED).map((id) => Number(id) || 0)
      // Ids without a person leave no gap, so the answer can be shorter than the question and has
      // to be matched by id, not by place.
      return answer(ids.flatMap((id) => userInfoWithRoom(world, me, id) ?? []))
    })

    const checkPace = limitEach(30, 10_000)
    api.put('/v1/user/update', profileChanges, (me, changes) => {
      // `??` lets an empty string through as a change, so an empty nickname is judged below
      // instead of passing for an absent one.
      const next: ChangedByThemselves = {
        nickname: changes.nickname ?? me.nickname,
        avatar: changes.avatar ?? me.avatar,
        intro: changes.shortIntro ?? me.intro,
        birthday: changes.birthday ?? me.birthday,
      }
      // The type asks for a verdict on each changeable field, so a new one doesn't compile without
      // a check. Name, face and intro are judged only when they differ from the stored ones, which
      // lets people keep what the rules would now refuse. The birthday is judged even when
      // unchanged.
      const refusals: Record<keyof ChangedByThemselves, CloudText | false> = {
        nickname: next.nickname !== me.nickname && !isNickname(next.nickname) && '昵称不符合要求',
        avatar: next.avatar !== me.avatar && !isUploaded(next.avatar) && '图片无法使用',
        intro: next.intro !== me.intro && !isName(next.intro, 60) && '个性签名不符合要求',
        birthday: !isAdult(next.birthday) && '仅限18岁以上用户使用',
      }
      const refusal = Object.values(refusals).find(Boolean)
      if (refusal) return refuse(refusal)
      // Comes after the refusals, so refused changes don't count towards the pace, and before the
      // change, so whoever is stopped here has changed nothing.
      checkPace(me.id)
      world.people.change(me.id, next)
      tellNewLook(world, me.id)
      return answer()
    })

    api.get('/v1/user/album/list', { user_id: int }, (me, { userId }) => {
      // 0 stands for the asker. An unknown person gives an empty album below, not a refusal.
      const person = world.people.get(userId || me.id)
      return answer({ images: (person?.album ?? []).map((photo) => UserPhotoModel.whole(photo)) })
    })

    api.post('/v1/user/album/update', { images: list(UserPhotoModel) }, (me, { images }) => {
      if (images.length > ALBUM_SIZE) return refuse('最多只能上传9张图片')
      const urls = images.map((image) => image.url)
      const isKnown = (url: string) => me.album.some((photo) => photo.url === url)
      // Urls already in the album stay allowed wherever they point; a new one has to pass
      // `isHere`.
      if (!urls.every((url) => isKnown(url) || isHere(url))) return refuse('图片无法使用')
      world.people.change(me.id, { album: arrangeAlbum(world, me.album, urls) })
      return answer()
    })

    api.get('/v1/user/social_profile', { target_uid: int }, (me, { targetUid: id }) => {
      const counts = SocialCounts.whole({
        // Between people of whom one has blocked the other, the list below is empty as well.
        momentCnt: isBlockBetween(world, me.id, id) ? 0 : countMoments(world, id),
        guardianCnt: guardiansOf(world, id).length,
        intimateRelationCnt: bondsOf(world, id).length,
      })
      return answer(counts)
    })
  },
}
