/*
 * Describes to `testLostAnswers` the requests that create or close a link. Each entry pairs
 * `press`, the action that sends the request, with `held`, which reads what the sandbox then
 * holds. The last test sets up a failed creation by hand, with an older shortcut of the same name
 * already there.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { linksTypes } from '@/components/ui/EntitiesUtils';
import { allLinks } from '../../../sandbox/features/links/model';
import * as links from './actions';

const app = await appOnSandbox();

const open = () => [links.getExpiredLinks()];
const all = () => [...allLinks(app.sandbox.world).values()];
const made = { idEntidad: 3, idAccion: 1, params: JSON.stringify({ idActividad: 2 }) };
/**
 * Returns a function, so the links are read when `held` is called and not while the table is
 * built. Only the public links of person 2 count.
 */
const PUBLIC = (fits: (link: ReturnType<typeof all>[number]) => unknown) => async () =>
  all().filter((link) => link.idPersona === 2 && link.idTipoEnlace === linksTypes.public && fits(link));

testLostAnswers(app, [
  {
    method: 'enlaces_crearEnlace',
    name: 'a shortcut',
    makes: true,
    mayComeTwice: true,
    open,
    press: () => links.createLink({ ...made, idTipoEnlace: linksTypes.desktopIcon, nombre: 'El hilo' }),
    held: () => app.sandbox.callAs('regular', 'iconos_getIconosDeIdPersona'),
  },
  {
    method: 'enlaces_crearEnlace',
    name: 'a public link',
    makes: true,
    mayComeTwice: true,
    open,
    press: () => links.createLink({ ...made, idTipoEnlace: linksTypes.public, caducidad: 24 }),
    held: PUBLIC(() => true),
  },
  {
    method: 'enlaces_cerrarEnlace',
    open,
    // Takes the first link in the store that is still open, so the list must have been fetched
    // before the press.
    press: (state) => links.closeLinks(state.links.links?.find((link) => !link.caducado)?.idLink ?? 0),
    held: PUBLIC(({ closed }) => closed),
  },
]);

test('a shortcut is not taken for an older one of its name that leads elsewhere', async () => {
  const { dispatch } = await app.signIn('regular');
  const shortcut = (URL: string) => ({
    idTipoEnlace: linksTypes.desktopIcon,
    idEntidad: 25,
    idAccion: 1,
    nombre: 'Web',
    params: JSON.stringify({ URL }),
  });
  // This one shares its name, kind and action with the shortcut made below; the address in
  // `params` is what tells them apart.
  const older = { ...shortcut('https://a.example'), marcarReciente: true };
  await app.sandbox.callAs('regular', 'enlaces_crearEnlace', older);
  // The creation is answered with a 502. A result of `ok: true` would mean that the older shortcut
  // had been taken for the new one.
  app.sandbox.fail('enlaces_crearEnlace', { http: 502, error: null });
  expect(await dispatch(links.createLink(shortcut('https://b.example')))).toMatchObject({ ok: false });
});
