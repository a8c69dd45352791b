import { residentIds } from '../people/seededPeople'
import { spoken } from '../spoken'

const [oldCat, farMountains] = [residentIds[4]!, residentIds[18]!]

const NO = spoken(
  '我习惯一个人下棋了。奶茶照喝，关系就算了吧。',
  'I’m used to playing on my own. Let’s stay with the tea and leave it at that.',
  'ひとりで打つのに慣れてるんだ。ミルクティーは飲もう、でも関係はこのままで。',
)

/** What a resident answers to a letter that asks for a relation. Null: nothing, until it runs out. */
export function answerToProposal(resident: number): 'yes' | { no: string } | null {
  if (resident === farMountains) return null
  return resident === oldCat ? { no: NO } : 'yes'
}
