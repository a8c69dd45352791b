/*
 * Answers what the app asks about people: their own record, somebody else's, the album and the
 * counts beside a profile. The routes go through the login first, and those that need the asking
 * person take them from the context as `me`. Changes are written straight into that record once
 * the checks are passed. Much of an answer is put together from what other subjects know, such as
 * ties, rooms and bonds.
 */
import { list } from '../src/models/Model'
import { SocialCounts, UserPhotoModel } from '../src/models/user'
import { guardiansOf } from './gifts'
import { answer, isText, refuse, type Subject, signedIn } from './http'
import { bondsOf } from './intimacy'
import { countMoments } from './moments'
import { isAdult, mineInfoOf } from './people'
import { countTies, userInfoFor } from './relations'
import { ownRoomOf, roomAround, roomInfoOf } from './rooms'
import { soundCardFor } from './soundCards'
import { newId, type World } from './World'

const ALBUM_SIZE = 9

/** A photo that was there before keeps its id, because reports name photos by it. */
function arrangeAlbum(world: World, known: readonly { id: number; url: string }[], urls: readonly string[]) {
  // A copy, since photos are taken out of it as they are matched: if an address is sent twice but
  // was there once, the first gets the old id and the second a new one.
  const left = [...known]
  return urls.map((url) => {
    const at = left.findIndex((photo) => photo.url === url)
    return at < 0 ? { id: newId(world), url } : left.splice(at, 1)[0]!
  })
}

/** How people show themselves. */
export const profile: Subject = {
  serve(api, world) {
    const login = signedIn(world)

    api.get('/v1/user/self', login, (c) => {
      const me = c.get('me')
      return answer(mineInfoOf(me).with({ ...countTies(world, me.id), roomId: ownRoomOf(world, me.id)?.id }))
    })

    api.get('/v1/user/detail', login, (c) => {
      const me = c.get('me')
      const person = world.people[Number(c.req.query('user_id'))]
      if (!person) return refuse('用户不存在')
      const wants = (what: string) => c.req.query(what) === 'true'
      const room = wants('include_room') && roomAround(world, person.id)
      const info = userInfoFor(world, me, person).with({
        roomInfo: room ? roomInfoOf(room) : null,
        soundCard: wants('include_sound_card') ? soundCardFor(world, me.id, person.id) : null,
      })
      return answer(info)
    })

    api.put('/v1/user/update', login, (c) => {
      const me = c.get('me')
      // A field that is left out keeps its value, so the app can send just what has changed. Name
      // and birthday are checked even then.
      const {
        nickname = me.nickname,
        avatar = me.avatar,
        short_intro = me.intro,
        birthday = me.birthday,
      } = c.get('body')
      if (!isText(nickname, 20)) return refuse('昵称不符合要求')
      // An intro that stays the same isn't measured, so a change of something else can't fail on
      // it.
      if (short_intro !== me.intro && !isText(short_intro, 60)) return refuse('个性签名不符合要求')
      if (!isAdult(birthday)) return refuse('仅限18岁以上用户使用')
      // Written in one go after the last check, so that a refusal changes nothing.
      Object.assign(me, { nickname, avatar, birthday, intro: short_intro })
      return answer()
    })

    api.get('/v1/user/album/list', login, (c) => {
      // Without `user_id` it is one's own album; an unknown person gets an empty list, not a
      // refusal.
      const person = world.people[Number(c.req.query('user_id') ?? c.get('me').id)]
      return answer({ images: (person?.album ?? []).map((photo) => UserPhotoModel.of(photo)) })
    })

    api.post('/v1/user/album/update', login, (c) => {
      const images = list(UserPhotoModel).read(c.get('body').images)
      if (images.length > ALBUM_SIZE) return refuse('最多只能上传9张图片')
      const me = c.get('me')
      me.album = arrangeAlbum(
        world,
        me.album,
        images.map((image) => image.url),
      )
      return answer()
    })

    api.get('/v1/user/social_profile', login, (c) => {
      const id = Number(c.req.query('target_uid'))
      const counts = SocialCounts.of({
        momentCnt: countMoments(world, id),
        guardianCnt: guardiansOf(world, id).length,
        intimateRelationCnt: bondsOf(world, id).length,
      })
      return answer(counts)
    })
  },
}
