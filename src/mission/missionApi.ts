import { MissionModel } from '../models/mission'
import { AppRequest } from '../net/AppRequest'

export const fetchTaskList = () => AppRequest.get('/api/v1/task/list', { as: MissionModel })
