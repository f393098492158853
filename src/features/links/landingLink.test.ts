/*
 * Checks which route and parameters an address leads to, and which addresses lead nowhere.
 */
import { expect, test } from 'vitest';
import { webHost } from '@/core/hosts';
import { isVerifiedQuelvaURLWithSpecialRoute } from './landingLink';

/**
 * The web cases need the configured host, because an address of another host is refused before its
 * path is looked at.
 */
const web = webHost();

// The text "undefined" counts as a missing value. In the case with `@`, all that stands before
// that sign is user info, so the host is `elsewhere.example` and the result is undefined.
test.each([
  ['quelvaapp://quelva?x=a%2Bb', { route: 'recoverPassword', params: { x: 'a+b' } }],
  ['quelvaapp://quelva?x=a&y=undefined&idB64=c', { route: 'recoverPassword', params: { x: 'a' } }],
  ['quelvaapp://quelva?x=undefined&idB64=c', { route: 'quelvaInvitation', params: { idB64: 'c' } }],
  [`${web}/recuperarPassword?x=a&amp;y=b`, { route: 'activeUserAccount', params: { x: 'a', y: 'b' } }],
  [`${web}/recuperarPassword?x&#61;a&#x26;y=b`, { route: 'activeUserAccount', params: { x: 'a', y: 'b' } }],
  [`${web}/invitacionChat/Ab/C1==`, { route: 'quelvaInvitation', params: { idB64: 'Ab/C1==' } }],
  [`${web}/recuperarPassword?y=b`, undefined],
  [`${web}/other?x=a`, undefined],
  [`${web}@elsewhere.example/recuperarPassword?x=a`, undefined],
  ['not an address', undefined],
])('%s', (link, expected) => {
  expect(isVerifiedQuelvaURLWithSpecialRoute(link)).toEqual(expected);
});
