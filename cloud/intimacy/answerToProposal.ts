import { residentIds } from '../people/seededPeople'

const [oldCat, farMountains] = [residentIds[4]!, residentIds[18]!]

/** What a resident answers to a letter that asks for a relation. Null: nothing, until it runs out. */
export function answerToProposal(resident: number): 'yes' | { no: string } | null {
  if (resident === farMountains) return null
  return resident === oldCat ? { no: '我习惯一个人下棋了。奶茶照喝，关系就算了吧。' } : 'yes'
}
