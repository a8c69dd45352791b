/*
 * Fetches the tasks and the check-in, and collects the diamonds for both. The two collecting calls
 * share `rewardRequest`, which reads only `diamond_amount` from the answer, and both are marked
 * `countsOnce` because they pay something out.
 */
import { int } from '../models/Model'
import { MissionModel, SigningModel } from '../models/mission'
import { AppRequest } from '../net/AppRequest'

const rewardRequest = { dataKey: 'diamond_amount', as: int }

export const fetchTaskList = () => AppRequest.get('/api/v1/task/list', { as: MissionModel })

/** Resolves to the diamonds received. */
export const receiveTaskReward = (taskId: number) =>
  AppRequest.post('/api/v1/task/reward/receive', { data: { task_id: taskId }, ...rewardRequest, countsOnce: '领奖励' })

export const fetchCheckinInfo = () => AppRequest.get('/api/v1/task/checkin/info', { as: SigningModel })

/** Resolves to the diamonds received. */
export const checkIn = () => AppRequest.post('/api/v1/task/checkin', { ...rewardRequest, countsOnce: '签到领钻石' })
