import { expect, test } from '@playwright/test'
import { front, linkTo, signUp } from './people'

test('emoji go in and out whole, where the caret stands, and "back" closes their panel first', async ({ page }) => {
  await signUp(page)
  await page.goto(linkTo('chatDetails?id=10005'))
  const box = front(page).getByRole('textbox')
  await box.fill('你好👨‍👩‍👧')
  await box.press('Home')
  await front(page).getByRole('button', { name: '表情' }).tap()
  await front(page).getByRole('button', { name: '🥰' }).tap()
  await expect(box).toHaveValue('🥰你好👨‍👩‍👧')
  await front(page).getByRole('button', { name: '删除' }).tap()
  await expect(box).toHaveValue('你好👨‍👩‍👧')

  await front(page).getByRole('button', { name: '键盘' }).tap()
  await box.press('End')
  await front(page).getByRole('button', { name: '表情' }).tap()
  await front(page).getByRole('button', { name: '删除' }).tap()
  await expect(box).toHaveValue('你好')
  await page.goBack()
  await expect(front(page).getByRole('button', { name: '🥰' }).first()).toBeHidden()
  await expect(box).toHaveValue('你好')
})
