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
