// Whether closed pages are really gone.
import { leftBehind } from './kit/leftBehind.mjs'
import { openApp } from './kit/phone.mjs'

export async function count(world) {
  const { context, page } = await openApp(world)
  await page.evaluate(() => {
    const { inside } = globalThis
    // Gives `inside` the `open` that the modules of the tree and the moments export themselves;
    // here it leads to the settings.
    inside.open = () => inside.navigateTo('/setting')
  })
  const figures = await leftBehind(page, 'pages')
  await context.close()
  return figures
}
