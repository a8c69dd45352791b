/*
 * Asks the server for somebody's relations and for the nook of one relation, and has each answer
 * read into its model.
 */
import { RsNookModel, RsPersonalDetailModel } from '../../models/intimacy'
import { AppRequest } from '../../net/AppRequest'

export const fetchRelations = (userId: number) =>
  AppRequest.get('/api/intimacy/v1/relations', { queryParameters: { target_uid: userId }, as: RsPersonalDetailModel })

export const fetchNook = (unionId: string) =>
  AppRequest.get('/api/intimacy/v1/relation/home', { queryParameters: { relation_union_id: unionId }, as: RsNookModel })
