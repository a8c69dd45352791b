import {
  CommentModel,
  MomentCommentRes,
  type MomentImageModel,
  MomentListType,
  MomentModel,
  ReplyModel,
} from '../models/moment'
import { AppRequest } from '../net/AppRequest'
import { fetchCursorPage } from '../net/fetchCursorPage'

/** The server tells of no more moments at once. */
export const MOST_MOMENTS = 20
/** How the server numbers a like, and taking it back. */
const toAction = (isOn: boolean) => (isOn ? 1 : 2)

export interface MomentsQuery {
  kind: keyof typeof MomentListType
  /** Where the page before ended; null asks for the first. */
  after?: string | null
  /** For the kind `user`: whose. */
  userId?: number
  /** For the kind `batch`: which, at most `MOST_MOMENTS`. */
  momentIds?: readonly number[]
}

export const fetchMoments = ({ kind, after = null, userId, momentIds = [] }: MomentsQuery) =>
  fetchCursorPage('/api/v1/moment/list', {
    listKey: 'moments',
    as: MomentModel,
    after,
    queryParameters: {
      size: MOST_MOMENTS,
      list_type: MomentListType[kind],
      ...(userId !== undefined && { user_id: userId }),
      ...(momentIds.length > 0 && { moment_ids: momentIds.join() }),
    },
  })

export const createMoment = (content: string, images: readonly MomentImageModel[], signal?: AbortSignal) =>
  AppRequest.post('/api/v1/moment/create', {
    data: { content, images: images.map((image) => image.toJson()) },
    countsOnce: '发动态',
    signal,
  })

export const postMomentLike = (momentId: number, isLiked: boolean) =>
  AppRequest.post('/api/v1/moment/like', {
    data: { moment_id: momentId, action: toAction(isLiked) },
    countsOnce: '点赞',
    replaces: `moment like ${momentId}`,
  })

export const postMomentDelete = (momentId: number) =>
  AppRequest.post('/api/v1/moment/delete', { data: { moment_id: momentId }, countsOnce: '删除动态' })

interface CommentsQuery {
  momentId: number
  after: string | null
  isNewestFirst: boolean
}

export const fetchComments = ({ momentId, after, isNewestFirst }: CommentsQuery) =>
  AppRequest.get('/api/v1/moment/comments', {
    queryParameters: { moment_id: momentId, last_id: after ?? '', sort: isNewestFirst ? 0 : 1 },
    as: MomentCommentRes,
  })

/** More replies below a comment, after those that came with it. */
export const fetchCommentReplies = (comment: CommentModel, after: string | null) =>
  fetchCursorPage('/api/v1/moment/comment/replies', {
    listKey: 'replies',
    as: ReplyModel,
    after: after ?? '',
    queryParameters: { moment_id: comment.momentId, comment_id: comment.id },
  })

/** What is commented on: a moment, or another comment. */
export type CommentScene = { momentId: number } | { commentId: number }

export const createComment = (scene: CommentScene, content: string) =>
  AppRequest.post('/api/v1/moment/comment/create', {
    data:
      'momentId' in scene
        ? { scene_id: scene.momentId, scene_type: 1, content }
        : { scene_id: scene.commentId, scene_type: 2, content },
    as: CommentModel,
    countsOnce: '发评论',
  })

export const likeComment = (commentId: number, isLiked: boolean) =>
  AppRequest.post('/api/v1/moment/comment/like', {
    data: { item_id: commentId, action: toAction(isLiked) },
    countsOnce: '点赞',
    replaces: `comment like ${commentId}`,
  })

export const deleteComment = (commentId: number) =>
  AppRequest.post('/api/v1/moment/comment/delete', { data: { item_id: commentId }, countsOnce: '删除评论' })
