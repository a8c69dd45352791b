import { answer, type Subject } from './http'

/** Balloons that drift between people. */
export const balloons: Subject = {
  serve(api) {
    // Whoever looks into their messages is in the mood for a letter. No balloon flies here yet.
    api.post('/v1/balloon/push', {}, () => answer())
  },
}
