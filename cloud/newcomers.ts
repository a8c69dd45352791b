/*
 * Keeps a greeting for each host in `hellos`, whose keys also decide who is told when somebody new
 * arrives: having a record is what makes one a host. Seeding gives two people the same greeting.
 * The endpoint reads the record of whoever asks, so it shows people their own greeting.
 */
import { NewUserNotice } from '../src/models/chatKinds'
import { ServiceAccount } from '../src/models/im'
import { int } from '../src/models/Model'
import { HELLO_APPROVED, NewcomerHiModel } from '../src/models/newcomers'
import { answer, type Subject } from './http'
import { sayFrom } from './messages/say'
import { type Person, userInfoOf } from './people'
import { livedInId, partnerId } from './seededPeople'
import type { Table } from './store/Table'
import { voiceSeconds } from './voices'
import type { World } from './World'

declare module './World' {
  interface World {
    /** What people say to newcomers. */
    hellos: Table<ReturnType<NewcomerHiModel['toJson']>>
  }
}

/** Those who have something to say to newcomers hear of each. */
export function tellOfNewcomer(world: World, person: Readonly<Person>) {
  const notice = NewUserNotice.of({ newUser: userInfoOf(person) })
  for (const host of world.hellos.keys()) sayFrom(world, ServiceAccount.newcomers, host, 'new_user_notice', notice)
}

/** Some like to welcome whoever has just come. */
export const newcomers: Subject = {
  tables: ['hellos'],

  seed(world) {
    const name = 'hello'
    const hello = NewcomerHiModel.of({
      audioMsg: `cloud:/voices/${name}.wav`,
      audioMsgStatus: HELLO_APPROVED,
      audioMsgDuration: voiceSeconds(name),
      textMsg: '欢迎来到Lumiq！想找人聊聊的话，我在。',
    })
    for (const host of [livedInId, partnerId]) world.hellos.put(host, hello.toJson())
  },

  serve(api, world) {
    api.get('/v1/user/hello/conf/info', { audio_status: int }, (me, { audioStatus }) => {
      // Somebody without a record gets a greeting made from an empty object, not an error.
      const hello = NewcomerHiModel.fromJson(world.hellos.get(me.id) ?? {})
      // A status of 0, or none, asks for the greeting in whatever state its voice is. With any
      // other status, a voice in a different state is blanked, while the text still goes out.
      const isHeard = !audioStatus || hello.audioMsgStatus === audioStatus
      return answer(isHeard ? hello : hello.with({ audioMsg: '', audioMsgStatus: 0, audioMsgDuration: 0 }))
    })
  },
}
