import { baseUrlFor } from '../../core/settings'
import { map, maybe, text } from '../../models/fieldTypes'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppRequest } from '../../net/AppRequest'
import { type Actions, actionWithAnswer } from './action'

// Lets a page send requests to the app's server. It gets refusals as answers, too.

/** Requests carry the person's login and the app's signature: they go to the app's own server, whatever the page says. */
function pathOnServer(address: string): string {
  const server = new URL(baseUrlFor('prod'))
  const { origin, pathname, search } = new URL(address, server)
  if (origin !== server.origin) throw new Error(`${origin} is not the app's server`)
  return pathname + search
}

const request = <T>(method: string, send: (path: string, values: Record<string, unknown>) => Promise<ApiResponse<T>>) =>
  actionWithAnswer({
    callback: 'onHttpResponse',
    fields: { url: maybe(text), queryParameters: map, data: map },
    needs: ['url'],
    whenMissing: `HTTP ${method}请求参数不完整`,
    async run(_, { url, queryParameters, data }) {
      const answer = await send(pathOnServer(url!), method === 'GET' ? queryParameters : data)
      return { success: answer.isSuccess, data: answer.rawData ?? null, message: answer.message }
    },
    whenFailed: {
      log: `HTTP ${method}请求失败`,
      callback: 'onHttpError',
      answer: ({ message }) => ({ success: false, message }),
    },
  })

export const httpActions: Actions = {
  httpGet: request('GET', (path, queryParameters) => AppRequest.get(path, { queryParameters })),
  httpPost: request('POST', (path, data) => AppRequest.post(path, { data, countsOnce: true })),
}
