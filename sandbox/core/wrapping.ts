import { createHmac } from 'node:crypto';
import { type Feature, openMethod } from './feature';
import { type RawParams, record, text } from './params';
import { refuse } from './refusal';
import { Reply } from './reply';
import { defineState, newSecret, type World } from './world';

const sealing = defineState(() => ({ key: newSecret() }));

const seal = (world: World, ...parts: unknown[]) =>
  createHmac('sha256', sealing(world).key).update(parts.join('\n')).digest('hex');

/** The parameters inside `_formatParams`. A wrapped form is good only for the method and caller it was made for. */
export function unwrap(world: World, method: string, { _formatParams, TOKEN, idPersona }: RawParams): RawParams {
  const [given, data = ''] = text(_formatParams, '_formatParams').split('.');
  if (given !== seal(world, method, TOKEN, idPersona, data)) refuse('Wrong call. Authentication error', { http: 401 });
  return { ...record(decodeURIComponent(atob(data)), '_formatParams'), TOKEN, idPersona };
}

export const wrapping: Feature = {
  methods: {
    // The token is left to the call itself: the question whether it is still valid comes wrapped too.
    formatParams: openMethod(
      { methodToGetFormatParams: text, TOKEN: text, idPersona: text, data: text },
      ({ world }, { methodToGetFormatParams, TOKEN, idPersona, data }) =>
        new Reply('text/plain', `${seal(world, methodToGetFormatParams, TOKEN, idPersona, data)}.${data}`),
    ),
  },
};
