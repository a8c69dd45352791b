/*
 * Sends the answers to relation letters, and the request to end a relation, as POSTs under one
 * path. Both kinds of letter are answered by their record id, while a release is asked for by the
 * id of the relation itself.
 */
import type { AppText } from '../../core/translations'
import { AppRequest } from '../../net/AppRequest'

const PATH = '/api/intimacy/v1/relation'
const post = (path: string, data: Record<string, unknown>, countsOnce: AppText = '回复关系申请') =>
  AppRequest.post(`${PATH}/${path}`, { data, countsOnce })

export const acceptRelationInvite = (recordId: number) => post('accept', { record_id: recordId })
export const rejectRelationInvite = (recordId: number, reason: string) =>
  post('reject', { record_id: recordId, reason })

export const requestRelationRelease = (unionId: string, reason: string) =>
  post('destroy', { relation_union_id: unionId, reason, breakup_diamond: 0 }, '申请解除关系')
export const acceptRelationRelease = (recordId: number) => post('destroy/accept', { record_id: recordId })
export const rejectRelationRelease = (recordId: number) => post('destroy/reject', { record_id: recordId, reason: null })
