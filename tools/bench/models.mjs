// How fast records are read.
import { median, openPart, times } from './kit/phone.mjs'

export default async function measureModels(world) {
  const { context, page } = await openPart(world, 'models')
  const rounds = await times(9, () =>
    page.evaluate(() => {
      const { UserInfoModel } = globalThis.inside
      // A record as JSON: the model's own `toJson`, then more fields under snake case names. They
      // are spread last, so they win over equal names.
      const user = (id) => ({
        ...UserInfoModel.of({
          userId: id,
          nickname: `小满${id}`,
          avatar: `https://cdn.example/image/${id}.jpg`,
        }).toJson(),
        short_intro: '把日子过成温柔的歌，听见你的声音就很开心',
        public_id: String(80_000_000 + id),
        medal_ids: [1, 2, 3],
        tags: [1, 2],
      })
      const text = JSON.stringify(Array.from({ length: 1000 }, (_, at) => user(at)))
      // Twenty runs go by untimed, so that the engine has warmed up; the next twenty are timed and
      // averaged. If those take 60 ms, the result is 3 ms.
      const clock = (run) => {
        for (let at = 0; at < 20; at++) run()
        const from = performance.now()
        for (let at = 0; at < 20; at++) run()
        return (performance.now() - from) / 20
      }
      // Parsed once, outside the clock, so that `read` holds nothing but the work of `fromJson`.
      const records = JSON.parse(text)
      return {
        parse: clock(() => JSON.parse(text)),
        read: clock(() => records.map((one) => UserInfoModel.fromJson(one))),
      }
    }),
  )
  await context.close()
  const [ours, parse] = [median(rounds.map((one) => one.read)), median(rounds.map((one) => one.parse))]
  return [
    {
      what: 'reading 1,000 users of a list',
      ours,
      unit: 'ms',
      beside: ['JSON.parse of their text', parse],
      limit: 3 * parse,
    },
  ]
}
