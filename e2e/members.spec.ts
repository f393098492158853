/*
 * Runs the member management of a net in the browser against a sandbox server. Each test opens a
 * net through the support helpers, acts on the page, and then compares three things: what the
 * screen shows, the calls the sandbox has recorded, and the net object in the sandbox's world.
 * That object is live, so some tests change it directly to play a colleague who acts at the same
 * time. Faults and held answers have to be armed before the click that meets them.
 */
import type { Page } from '@playwright/test';
import { netById } from '../sandbox/features/nets/access';
import { demoGroups, demoNets } from '../sandbox/features/nets/demoNets';
import { accounts, DEMO_PASSWORD, expect, signIn, test } from './support/fixtures';
import { stackOf } from './support/home';
import { button, field } from './support/locators';
import { chooseAction, openWithNet, pick, typePassword } from './support/nets';
import { chooseInSidebar } from './support/organisation';
import { answerAlert, narrowPicker, select } from './support/presses';
import { openRoute } from './support/walk';

/**
 * The name must be the whole label or be followed by a comma: 'Planos' finds "Planos" and "Planos,
 * 3", but not "Planos viejos". It goes into the pattern unescaped, so a name with characters such
 * as a bracket or a plus sign would need escaping first.
 */
const check = (page: Page, name: string) => page.getByRole('checkbox', { name: new RegExp(`^${name}(,|$)`) });

/**
 * Stops once the picker is accepted, because what follows differs: an invitation goes on to an
 * alert to confirm, a suggestion to the choice of groups.
 */
async function choosePerson(page: Page, name: string) {
  await button(page, 'Añadir personas').click();
  await narrowPicker(page, name);
  await check(page, name).click();
  await pick(page, 'Aceptar');
}

/**
 * Answers the confirmation too, so a refused save ends the test here. Tests that act during a
 * save, or expect it to fail, press the button themselves.
 */
async function save(page: Page) {
  await button(page, 'Guardar cambios').click();
  await answerAlert(page, 'Cambios guardados');
}

test('a person and a team are invited to groups; the person accepts, gets a role and is handed the net', async ({
  page,
  sandbox,
  newPhone,
}) => {
  // Triples the time limit, as two phones and a long chain of steps share this one test.
  test.slow();
  const idRed = demoNets.foreign;
  const net = netById(sandbox.world, idRed);
  const { idPersona } = accounts.regular;
  const OWNER = 17;
  await openWithNet(page, sandbox, OWNER, 'infoNet', idRed);
  await chooseAction(page, 'Gestionar integrantes');

  sandbox.fail('invitaciones_invitarARed', { times: 1, error: 'Ahora no' });
  await choosePerson(page, 'Diego Navarro Gil');
  await answerAlert(page, 'Invitar usuarios', 'Invitar');
  await expect(page.getByText('Ahora no')).toBeVisible();
  // The invitation to the net was refused, so the one to a group must not have been sent after it.
  // The fault lasts for one call, and the next press of the button goes through without choosing
  // the person again.
  expect(sandbox.calls('invitaciones_invitarAGrupo')).toEqual([]);
  await button(page, 'Invitar').click();
  await answerAlert(page, 'Invitar usuarios', 'Invitar');
  await page.getByRole('button', { name: /^Diego Navarro Gil.*No ha aceptado/ }).click();
  await check(page, 'Servidores').click();
  await save(page);

  await chooseInSidebar(page, 'Equipos');
  await button(page, 'Añadir equipos').click();
  await check(page, 'Dirección').click();
  await pick(page, 'Aceptar');
  await answerAlert(page, 'Invitar equipos', 'Invitar');
  await expect(button(page, 'Invitar')).toHaveCount(0);
  await button(page, 'Dirección').click();
  await check(page, 'Copias de seguridad').click();
  await save(page);
  // The seats are there before anyone has accepted. A group that did not exist would give
  // undefined through the optional chaining, and so fail against true.
  expect([net.groups[1]?.seats.has(idPersona), net.groups[2]?.seats.has(accounts.manager.idPersona)]).toEqual([
    true,
    true,
  ]);

  const invited = await newPhone();
  await signIn(invited, 'regular');
  await openRoute(invited, 'notifications');
  const accept = (text: RegExp) =>
    button(invited.getByTestId('notification').filter({ hasText: text }), 'Aceptar').click();
  await accept(/Sistemas.*invitado/);
  // The click on the other phone returns before the server has dealt with it, hence the polling.
  await expect.poll(() => net.pending.has(idPersona)).toBe(false);

  // The members screen is left and opened anew, so giving the role does not depend on the first
  // one having noticed the acceptance.
  await button(page, 'Volver').click();
  await chooseAction(page, 'Gestionar integrantes');
  await chooseInSidebar(page, 'Supervisores/as y VIPs');
  await button(page, 'Diego Navarro Gil').click();
  await check(page, 'Supervisor/a').click();
  await save(page);
  await expect(page.getByRole('button', { name: /^Diego Navarro Gil.*Supervisor\/a$/ })).toBeVisible();

  await button(page, 'Volver').click();
  await chooseAction(page, 'Transferir red');
  await page.getByRole('radio', { name: 'Diego Navarro Gil' }).click();
  await button(page, 'Aceptar').click();
  await typePassword(page, DEMO_PASSWORD);
  // This sends no more than a request: the net changes hands when the other person accepts it,
  // which the last poll on idCreador waits for.
  await answerAlert(page, 'Solicitud de transferencia enviada');
  await invited.reload();
  await expect(invited.getByTestId('home')).toBeVisible();
  await openRoute(invited, 'notifications');
  await accept(/Sistemas.*traspasarle/);
  await expect.poll(() => net.idCreador).toBe(idPersona);
});

test('ticks are not dropped unasked, and who accepts while they are on show can still be taken out', async ({
  page,
  sandbox,
}) => {
  await openWithNet(page, sandbox, 'manager', 'inviteMembersNet', demoNets.lake);
  const net = netById(sandbox.world, demoNets.lake);
  // Takes the first of those who have not accepted yet; the 0 is there for an empty collection.
  const [pending = 0] = net.pending;
  await page.getByRole('button', { name: /No ha aceptado/ }).click();
  await check(page, 'Planos').click();
  // Escape with an unsaved tick has to raise the question. The answer keeps the editor open for
  // the steps below.
  await page.keyboard.press('Escape');
  await answerAlert(page, 'Hay cambios sin guardar', 'Seguir editando');

  // The acceptance happens in the sandbox's world alone, so the page still shows the person as
  // pending when the first removal is confirmed.
  net.pending.delete(pending);
  await button(page, 'Eliminar').click();
  await answerAlert(page, 'será eliminad', 'Eliminar');
  // The old label has to go before the second removal, which then meets the person as a member.
  await expect(page.getByText('No ha aceptado')).toHaveCount(0);
  await button(page, 'Eliminar').click();
  await answerAlert(page, 'será eliminad', 'Eliminar');
  await answerAlert(page, 'eliminado de la red');
  expect(net.groups[0]?.seats.has(pending)).toBe(false);
  await expect(page.getByRole('heading', { name: 'Gestionar integrantes' })).toBeVisible();
});

test('a second try at a person’s groups leaves alone what a colleague has changed meanwhile', async ({
  page,
  sandbox,
}) => {
  const { idPersona } = accounts.regular;
  await openWithNet(page, sandbox, 'manager', 'inviteMembersNet', demoNets.lake);
  const { groups } = netById(sandbox.world, demoNets.lake);
  const left = groups.find(({ nombre }) => nombre === 'Planos');
  // The first group without this person, to be joined, while 'Planos' is the one to be left. The
  // tick on 'Planos' is checked further down, before the colleague's change, so the test cannot
  // start from a wrong state.
  const joined = groups.find(({ seats }) => !seats.has(idPersona));
  await button(page, 'Diego Navarro Gil').click();
  await check(page, joined?.nombre ?? '').click();
  await expect(check(page, 'Planos')).toBeChecked();
  // The colleague's change comes after the page has drawn its ticks. The failed save makes the
  // page show it, and the second save must add the new seat without giving this one back.
  left?.seats.delete(idPersona);
  sandbox.fail('invitaciones_invitarAGrupo', { times: 1 });
  await button(page, 'Guardar cambios').click();
  await expect(check(page, 'Planos')).not.toBeChecked();
  await save(page);
  expect([left, joined].map((group) => group?.seats.has(idPersona))).toEqual([false, true]);
});

test('a step back during a save closes the editor once, also when the word about the save is accepted', async ({
  page,
  sandbox,
}) => {
  await openWithNet(page, sandbox, 'manager', 'inviteMembersNet', demoNets.lake);
  await button(page, 'Diego Navarro Gil').click();
  await check(page, 'Planos').click();
  const release = sandbox.holdAnswer('grupos_abandonarGrupo');
  await button(page, 'Guardar cambios').click();
  // Escape must fall in the middle of the save, so the test waits until the call has reached the
  // sandbox while its answer is held.
  await expect.poll(() => sandbox.calls('grupos_abandonarGrupo')).toHaveLength(1);
  await page.keyboard.press('Escape');
  release();
  await answerAlert(page, 'Cambios guardados');
  await expect(button(page, 'Guardar cambios')).toHaveCount(0);
  // A second closing would have taken the members screen off the stack as well and left just
  // 'home'.
  expect(await stackOf(page)).toEqual(['home', 'inviteMembersNet']);
});

test('a member suggests a person for a group, and the owner accepts it', async ({ page, sandbox, newPhone }) => {
  // Without pushes, the owner's phone has to find the suggestion by its own reading.
  sandbox.mutePushes();
  await openWithNet(page, sandbox, 'regular', 'suggestMembersNet', demoNets.lake);
  await choosePerson(page, 'Sara Aguilar Nieto');
  await button(page, 'Sara Aguilar Nieto').click();
  await check(page, 'Planos').click();
  await button(page, 'Enviar sugerencias').click();
  await answerAlert(page, 'Sugerencias enviadas');

  const owner = await newPhone();
  await openWithNet(owner, sandbox, 'manager', 'inviteMembersNet', demoNets.lake);
  await chooseInSidebar(owner, 'Sugerencias recibidas');
  await button(owner, 'Sara Aguilar Nieto').click();
  await expect(owner.getByText(/sugerido por.*Diego/)).toBeVisible();
  await button(owner, 'Aceptar').click();
  await expect(button(owner, 'Aceptar')).toHaveCount(0);
  expect(netById(sandbox.world, demoNets.lake).groups[2]?.seats.has(18)).toBe(true);
});

test('a support group’s ratings go to a group of the net that was picked for them', async ({ page, sandbox }) => {
  await openWithNet(page, sandbox, 'manager', 'groupsNet', demoGroups.lakeSupport.idRed);
  await button(page, 'Consultas de obra').click();
  await expect(page.getByRole('button', { name: 'Grupo de notificación: General' })).toBeVisible();
  await select(page, 'Red de notificación', 'Concursos');
  // On a small screen the missing field can lie out of view. The first round makes the error
  // appear; the second scrolls away from it and expects the same press to bring it back.
  await page.setViewportSize({ width: 360, height: 640 });
  for (const _ of ['it comes', 'it is there, and was scrolled away']) {
    await field(page, 'Nombre del grupo').scrollIntoViewIfNeeded();
    await button(page, 'Editar grupo').click();
    await expect(page.getByText('Campo requerido')).toBeInViewport();
  }

  await select(page, 'Grupo de notificación', 'Ideas');
  await field(page, 'Nombre del grupo').fill('Dudas');
  await button(page, 'Volver').click();
  await answerAlert(page, 'Hay cambios sin guardar', 'Seguir editando');
  sandbox.fail('grupos_updateGrupo', { times: 1, http: 502 });
  await button(page, 'Editar grupo').click();
  // The refused first call must be on record before the second press; the assertion at the end
  // looks at the call with index 1, the one that was accepted.
  await expect.poll(() => sandbox.calls('grupos_updateGrupo')).toHaveLength(1);
  await button(page, 'Editar grupo').click();
  await expect(button(page, 'Dudas')).toBeVisible();
  // datosSoporte is a single string, so the order of its keys and its lack of spaces count too.
  expect(sandbox.calls('grupos_updateGrupo')[1]).toMatchObject({
    params: { datosSoporte: `{"arrayPuntuaciones":[1,2,3,4,5],"idRed":${demoNets.contests},"idGrupo":3}` },
  });
});
