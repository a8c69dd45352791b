import { expect, test } from '@playwright/test'
import { front, linkTo, signUp, tellCloud } from './people'

test('asked with a ring and a few words, somebody says yes: both pages show it, and lead to the nook', async ({
  page,
}) => {
  const phone = await signUp(page)
  tellCloud('closer', phone, '10014', '30')
  await page.goto(linkTo('personal?id=10014&subpage=relation'))
  await front(page).getByRole('button', { name: '申请', exact: false }).filter({ hasText: '虚位以待' }).first().click()
  await front(page).getByRole('radio', { name: '知己' }).click()
  await front(page).getByRole('button', { name: '申请成为 知己' }).click()
  await front(page).getByRole('radio', { name: '小熊' }).click()
  await expect(front(page).getByRole('textbox')).not.toHaveValue('')
  await front(page).getByRole('button', { name: '发送申请' }).click()

  tellCloud('wait', '10')
  await front(page)
    .getByRole('button', { name: /知己.*新朋友/ })
    .click()
  await expect(front(page).getByText('小熊')).toBeVisible()

  const me = tellCloud('people').match(new RegExp(`^(\\d+) +${phone}`, 'm'))![1]!
  await page.goto(linkTo(`personal?id=${me}&subpage=relation`))
  await expect(front(page).getByRole('button', { name: /知己.*糯米团子/ })).toBeVisible()
})

test('a nook comes once there is a network, and from there two part', async ({ page, context }) => {
  const phone = await signUp(page)
  tellCloud('closer', phone, '10014', '30')
  await page.goto(linkTo('chatDetails?id=10014'))
  await front(page).getByRole('button', { name: '关系' }).click()
  await front(page).getByRole('radio', { name: '哥们' }).click()
  await front(page).getByRole('button', { name: '申请成为 哥们' }).click()
  await front(page).getByRole('button', { name: '发送申请' }).click()
  await expect(front(page).getByRole('button', { name: '等待回应' })).toBeVisible()
  tellCloud('wait', '10')
  const openNook = front(page).getByRole('button', { name: '去亲密小窝' })
  await openNook.click()
  await front(page).getByRole('button', { name: '关闭' }).click()
  await page.reload()
  await page.goto(linkTo('chatDetails?id=10014'))
  await openNook.waitFor()
  await context.setOffline(true)
  await openNook.click()
  await context.setOffline(false)

  await front(page).getByRole('button', { name: '说明' }).click()
  await front(page).getByRole('button', { name: '解除亲密关系' }).click()
  await front(page).getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('status')).toHaveText('请填写解除理由')
  await front(page).getByRole('textbox').fill('想一个人静静')
  await front(page).getByRole('button', { name: '确定' }).click()
  await front(page).getByRole('button', { name: '解除哥们关系' }).click()
  await expect(front(page).getByRole('button', { name: '等待回应' })).toBeVisible()
  tellCloud('wait', '10')
  await expect(front(page).getByText('你们的哥们关系已解除')).toBeVisible()
  await openNook.click()
  await expect(front(page).getByText('这个小窝已经不在了')).toBeVisible()
})

test('who is asked finds the letter in the chat, and a yes changes it for both', async ({ page, browser }) => {
  const phone = await signUp(page, '来问的人')
  const other = await (await browser.newContext()).newPage()
  const theirs = await signUp(other, '被问的人')
  tellCloud('closer', phone, theirs, '30')
  const idOf = (number: string) => tellCloud('people').match(new RegExp(`^(\\d+) +${number}`, 'm'))![1]!
  await page.goto(linkTo(`chatDetails?id=${idOf(theirs)}`))
  await front(page).getByRole('button', { name: '关系' }).click()
  await front(page).getByRole('radio', { name: '哥们' }).click()
  await front(page).getByRole('button', { name: '申请成为 哥们' }).click()
  await front(page).getByRole('textbox').fill('一起打游戏吧')
  await front(page).getByRole('button', { name: '发送申请' }).click()
  await expect(front(page).getByRole('button', { name: '等待回应' })).toBeVisible()

  await other.goto(linkTo(`chatDetails?id=${idOf(phone)}`))
  await front(other).getByRole('button', { name: '等待回应' }).click()
  await expect(front(other).getByText('一起打游戏吧')).toBeVisible()
  await front(other).getByRole('button', { name: '同意' }).click()
  for (const one of [page, other]) await expect(front(one).getByRole('button', { name: '已同意' })).toBeVisible()
  await front(page).getByRole('button', { name: '去亲密小窝' }).click()
  await expect(front(page).getByText('被问的人')).toBeVisible()
  await other.close()
})
