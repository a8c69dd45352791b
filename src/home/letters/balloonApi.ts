/*
 * Describes the server calls for balloon letters: two that fetch a letter, one for the config, and
 * two that post text.
 */
import { BalloonConfigModel, HomeBalloonModel } from '../../models/balloon'
import { maybe } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'

export const fetchRecommendBalloon = () =>
  AppRequest.get('/api/v1/balloon/recommend', { as: maybe(HomeBalloonModel), countsOnce: true })
/** A spoken letter from the app, for who has never heard one. */
export const fetchOfficialBalloon = () =>
  AppRequest.get('/api/v1/balloon/official', { as: maybe(HomeBalloonModel), countsOnce: true })
/**
 * The only call here without `countsOnce`.
 */
export const fetchBalloonConfig = () => AppRequest.get('/api/v1/user/balloon', { as: BalloonConfigModel })

export const postBalloonCreate = (content: string) =>
  AppRequest.post('/api/v1/balloon/create', { data: { content }, countsOnce: '写热气球' })

/**
 * `id` names the letter being answered; a new letter is sent with its content alone.
 */
export const postBalloonReply = (id: number, content: string) =>
  AppRequest.post('/api/v1/balloon/reply', { data: { id, content }, countsOnce: '回复热气球' })
