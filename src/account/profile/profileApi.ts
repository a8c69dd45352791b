import { Model, type Values, withDefault } from '../../models/Model'
import { type MineInfoModel, profileChanges } from '../../models/session'
import { SoundCardModel, UserPhotoModel } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

// In display units, as input limits count.
export const NICKNAME_LIMIT = 20
export const SHORT_INTRO_LIMIT = 60

export const ALBUM_SIZE = 9

class ProfileChangesModel extends Model('ProfileChangesModel', profileChanges) {}

export type ProfileChanges = Partial<Pick<MineInfoModel, keyof Values<typeof profileChanges>>>

/** The request alone: pages call `updateProfile`, which shows the change as well. */
export const updateUserProfile = (changes: ProfileChanges) =>
  AppRequest.put('/api/v1/user/update', {
    data: ProfileChangesModel.of(changes).toJson(),
    countsOnce: '改资料',
    replaces: `profile ${Object.keys(changes).sort()}`,
  })

/** Somebody's photos in their order; the own ones without an id. */
export const fetchUserAlbum = (userId?: number) =>
  AppRequest.getList('/api/v1/user/album/list', {
    listKey: 'images',
    queryParameters: { user_id: userId },
    as: UserPhotoModel,
  })

/** Replaces the whole album. */
export const updateAlbum = (urls: readonly string[], signal: AbortSignal) =>
  AppRequest.post('/api/v1/user/album/update', {
    data: { images: urls.map((url) => ({ url })) },
    countsOnce: '改相册',
    replaces: 'album',
    signal,
  })

/** Somebody's voice card; an empty one when they have none. */
export const fetchSoundCardInfo = (userId: number) =>
  AppRequest.get('/api/v1/sound_card/info', {
    queryParameters: { user_id: String(userId) },
    as: withDefault(SoundCardModel, SoundCardModel.none),
  })

export const likeSoundCard = (cardId: number, isLiked: boolean) =>
  AppRequest.post('/api/v1/sound_card/like', {
    data: { sound_card_id: cardId, is_like: isLiked },
    countsOnce: '点赞',
    replaces: `voice like ${cardId}`,
  })
