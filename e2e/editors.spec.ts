/*
 * Checks that editors lose nothing: neither the text a person has typed when a save fails, stalls
 * or is no longer allowed, nor what others have changed while the editor was open. Tables describe
 * the editors, and a loop over each table registers one test per row. A row is the name of a stop
 * from the walks, which `walkTo` opens in the right state; the row's optional steps then lead to
 * the fields and on to the save. Faults go in through the sandbox, and results are read from the
 * page or from the sandbox's own records.
 */
import type { Page, Request, Route } from '@playwright/test';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { allEvents, calendarById } from '../sandbox/features/calendar/model';
import { instanceOfActivity, named } from '../sandbox/features/forms/instances';
import { demoScopes } from '../sandbox/features/incidences/demoTickets';
import { scopeById } from '../sandbox/features/incidences/model';
import { groupById, netById } from '../sandbox/features/nets/access';
import { demoGroups, demoNets } from '../sandbox/features/nets/demoNets';
import { allTeams } from '../sandbox/features/people/teams';
import { demoTasks } from '../sandbox/features/tasks/demoTasks';
import { schedules } from '../sandbox/features/worktime/disconnection';
import type { Sandbox } from '../sandbox/server';
import { stops } from '../test/walk/stops';
import { write } from './support/activities';
import { phone } from './support/browser';
import { DEMO_PASSWORD, expect, test } from './support/fixtures';
import { button, field } from './support/locators';
import { typePassword } from './support/nets';
import { alertOf, answerAlert, choose, narrowPicker, press, select } from './support/presses';
import { spinners, walkTo } from './support/walk';

/**
 * All `fields` get the same text. `save` is the label of the button, and `method` the server
 * method that it must end up calling, as the test waits for that very request. `reach` runs once
 * the screen is open and before any field is filled.
 */
type Editor = [row: string, fields: string[], save: string, method: string, reach?: (page: Page) => Promise<unknown>];

/** Where not just any text will do. */
const TEXTS: Record<string, string> = {
  newInvitationChat: 'escrito@esfuerzo.example',
  editFilename: 'Con esfuerzo.JPG',
  manageLinks: 'https://esfuerzo.example.com/escrito',
};

/**
 * Renaming happens in a dialog of the list's own menu, so the first list of the board is taken and
 * its entry about the name is pressed.
 */
async function renameList(page: Page) {
  await page
    .getByRole('button', { name: /^Opciones: / })
    .first()
    .click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /nombre/i })
    .click();
}

async function addParticipant(page: Page) {
  await press(page, 'Seleccionar usuarios');
  await narrowPicker(page, 'Amina');
  await page.getByRole('dialog').getByRole('checkbox', { name: 'Amina' }).click();
  await press(page, 'Aceptar');
}

/**
 * Fills what the visit needs besides the fields under test. One address serves all three texts,
 * because it will do as a name and as a place too. The date is accepted as proposed.
 */
async function completeVisit(page: Page) {
  for (const name of ['Nombre de la persona', 'Email', 'Ubicación']) await field(page, name).fill('ines@mora.example');
  await press(page, /Seleccionar fecha/);
  await press(page, 'Aceptar');
  await press(page, /Seleccionar usuario/);
  await press(page, /^Marta Soler/);
}

/** The editors whose own journeys meet no failing save. */
const EDITORS: Editor[] = [
  ['activityNote', ['Nota interna'], 'Aceptar', 'actividades_setAnotacion'],
  ['newCalendarEvent', ['Título del evento', 'Descripción del evento'], 'Enviar', 'calendar_addEvent'],
  ['newCalendar', ['Nombre del calendario'], 'Guardar', 'calendar_addCalendar'],
  [
    'newInvitationChat',
    ['Correo electrónico', 'Repita el correo electrónico'],
    'Enviar invitación',
    'chats_addConversacionExterna',
  ],
  ['newGroupChat', ['Nombre del chat'], 'Crear chat', 'chats_addConversacion', addParticipant],
  ['newVisit', ['Motivo', 'Observaciones'], 'Crear visita', 'visitas_addVisita', completeVisit],
  ['newFolder', ['Nombre de la carpeta'], 'Crear carpeta', 'carpetas_addCarpeta'],
  ['editFilename', ['Nombre del fichero'], 'Actualizar', 'ficheros_updateNombreFichero'],
  ['newFormTableRecord', ['Material'], 'Añadir', 'formularios_addRegistroDeTablaFormularioActividad'],
  ['manageLinks', ['Enlace'], 'Acortar enlace', 'urlShortener_addURL'],
  [
    'manageLinks',
    ['Enlace', 'Nombre del acceso directo', 'Descripción del acceso directo'],
    'Crear un acceso directo en el escritorio',
    'enlaces_crearEnlace',
    (page) => select(page, 'Acciones', 'Crear acceso directo'),
  ],
  ['newNet', ['Nombre para la nueva red', 'Descripción de la red'], 'Crear red', 'redes_addRed'],
  ['infoNet', ['Nombre de la red'], 'Guardar', 'redes_updateRed', (page) => button(page, 'Activar edición').click()],
  ['newNetGroup', ['Nombre del grupo', 'Descripción del grupo'], 'Crear grupo', 'grupos_addGrupo'],
  ['newTask', ['Tarea', 'Descripción / Causa'], 'Actualizar', 'tareas_editTarea'],
  ['newWorkArea-edit', ['Nombre'], 'Guardar', 'areasTrabajo_updateAreaTrabajo'],
  ['workAreaBoard', ['Editar nombre de la lista'], 'Editar', 'areasTrabajo_updateColumna', renameList],
  ['newTime', ['Nombre'], 'Guardar', 'tiempo_addCronometro'],
  ['newSchedule', ['Nombre'], 'Guardar', 'desconexionDigital_updateHorario'],
];

/** The work is done, and nothing can tell the app so. What it reads before it sends still comes. */
function loseAllAnswers(sandbox: Sandbox, method: string) {
  // Calls add up over the whole test, and earlier faults have already caused some, so the cut has
  // to wait for one more than there are now. Until then `when` is false and other requests pass.
  const sent = sandbox.calls(method).length;
  const lifts = [
    sandbox.cut('*', { when: () => sandbox.calls(method).length > sent }),
    sandbox.delay('formatParams', 0),
    sandbox.loseAnswer(method),
    sandbox.mutePushes(),
  ];
  // Lifts everything at once, so that the caller can treat this like a fault with a single lift.
  return () => {
    for (const lift of lifts) lift();
  };
}

for (const [row, fields, save, method, reach] of EDITORS) {
  // The save's label is part of the title because a row may come twice, as `manageLinks` does, and
  // Playwright refuses two tests with the same title.
  test(`${row} keeps its text through a turn, a 502, a refusal and a lost answer: ${save}`, async ({
    page,
    sandbox,
  }) => {
    test.slow();
    const stop = stops.find(({ name }) => name === row);
    if (!stop) throw new Error(`No row is called ${row}`);
    await walkTo(page, sandbox, stop);
    await reach?.(page);
    const typed = TEXTS[row] ?? 'Escrito con esfuerzo';
    for (const name of fields) await field(page, name).first().fill(typed);
    const { width, height } = phone.viewport;
    // Swapping width and height turns the phone on its side after the typing, so a screen that is
    // built anew by the turn must bring its text along.
    await page.setViewportSize({ width: height, height: width });
    // Each fault may raise an alert that covers the button. Playwright runs this handler whenever
    // an alert is in the way of an action or a check, and its first button dismisses it.
    await page.addLocatorHandler(alertOf(page).last(), (alert) => alert.getByRole('button').first().click());

    // These are functions so that each fault starts on its own turn. None of them is limited to a
    // number of times; it holds until its lift is called.
    for (const fault of [
      () => sandbox.fail(method, { http: 502, error: null }),
      () => sandbox.fail(method),
      () => loseAllAnswers(sandbox, method),
    ]) {
      const lift = fault();
      const isTheSave = (request: Request) => request.url().endsWith(method);
      // Listening starts before the press, or a quick answer would be missed. A 502 still counts
      // as finished, since an answer came; a lost connection counts as failed. Either ends the
      // wait.
      const ended = Promise.race([
        page.waitForEvent('requestfinished', isTheSave),
        page.waitForEvent('requestfailed', isTheSave),
      ]);
      await press(page, save);
      await ended;
      // The next round presses the same button, so the editor must have come to rest and be usable
      // again.
      await expect(spinners(page)).toHaveCount(0);
      await expect(button(page, save).last()).toBeEnabled();
      lift();
      for (const name of fields) await expect(field(page, name).first()).toHaveValue(typed);
    }
  });
}

test('a lost answer to a new group chat goes unnoticed', async ({ page, sandbox }) => {
  const stop = stops.find(({ name }) => name === 'newGroupChat');
  if (!stop) throw new Error('The walks create no group chat');
  await walkTo(page, sandbox, stop);
  await field(page, 'Nombre del chat').fill('Cubiertas de zinc');
  await addParticipant(page);
  // The server makes the chat but its answer never arrives. The app has to open the chat all the
  // same, and the single call below shows that it did not send the request twice.
  sandbox.loseAnswer('chats_addConversacion');
  await press(page, 'Crear chat');
  await expect(page.getByRole('heading', { name: 'Cubiertas de zinc' })).toBeVisible();
  await expect(page.getByRole('textbox')).toBeVisible();
  expect(sandbox.calls('chats_addConversacion')).toHaveLength(1);
});

test('a comment is sent and left at once, and stays when that fails', async ({ page, sandbox }) => {
  const method = 'incidencias_comentarTicket';
  const ticket = stops.find(({ name }) => name === 'incidence');
  if (!ticket) throw new Error('The walks open no ticket');
  await walkTo(page, sandbox, ticket);
  await page.getByRole('tab', { name: 'Comentarios' }).click();
  const comment = field(page, 'Dejar un comentario');
  await comment.fill('Escrito con esfuerzo');
  // Keeps the request in the browser: the promise gives its route, and nothing goes on until that
  // is aborted. With `times` at 1 the second attempt passes through.
  const held = new Promise<Route>((resolve) => page.route(`**/${method}`, resolve, { times: 1 }));
  await press(page, 'Publicar');
  const request = await held;
  await press(page, 'Volver');
  // The person has already asked to leave when the sending fails, so the screen must stay and put
  // its question.
  await request.abort();
  await answerAlert(page, 'cambios sin guardar', 'Seguir editando');
  await expect(comment).toHaveValue('Escrito con esfuerzo');

  const release = sandbox.holdAnswer(method);
  await press(page, 'Publicar');
  // One call, not two, because the aborted request never reached the sandbox. It also makes sure
  // that the comment is under way before leaving.
  await expect.poll(() => sandbox.calls(method)).toHaveLength(1);
  await press(page, 'Volver');
  release();
  await expect(page.getByTestId('home')).toBeVisible();
  await expect(comment).toHaveCount(0);
  await expect(alertOf(page)).toHaveCount(0);
});

for (const [row, save, method, typeText] of [
  ['activityNote', 'Aceptar', 'actividades_setAnotacion', (page) => field(page, 'Nota interna').fill('Pizarra')],
  ['newMessage-answer', 'Publicar', 'mensajes_addMensaje', (page) => write(page, 'Recibido')],
] satisfies [string, string, string, (page: Page) => Promise<unknown>][]) {
  test(`${row} withdraws its question about unsaved changes once a slow save has held`, async ({ page, sandbox }) => {
    const stop = stops.find(({ name }) => name === row);
    if (!stop) throw new Error(`No row is called ${row}`);
    await walkTo(page, sandbox, stop);
    await typeText(page);
    const release = sandbox.holdAnswer(method);
    await press(page, save);
    // Escape must come while the save is pending. Pressed earlier, it would meet an editor that
    // has not sent anything yet.
    await expect.poll(() => sandbox.calls(method)).toHaveLength(1);
    await page.keyboard.press('Escape');
    await expect(alertOf(page)).toContainText('cambios');
    release();
    await expect(alertOf(page)).toHaveCount(0);
    await expect(page.getByTestId('home')).toBeVisible();
  });
}

for (const [row, tab, name, close] of [
  [
    'newTask',
    'Detalles',
    'Tarea',
    ({ callAs }) =>
      callAs('manager', 'tareas_changeEstadoTarea', { version: 4, idTarea: demoTasks.rich, idNuevoEstado: 5 }),
  ],
  [
    'incidence',
    'Comentarios',
    'Dejar un comentario',
    ({ person, dropSockets }) => {
      // The flag is set in the sandbox's record before the sockets drop, so whatever the page
      // reads on reconnecting already has it.
      person('manager').soloLectura = true;
      dropSockets('network');
    },
  ],
] satisfies [string, string, string, (sandbox: Sandbox) => unknown][]) {
  test(`${row} says that what is being written can no longer be sent, and keeps it`, async ({ page, sandbox }) => {
    const stop = stops.find((one) => one.name === row);
    if (!stop) throw new Error(`No row is called ${row}`);
    await walkTo(page, sandbox, stop);
    await page.getByRole('tab', { name: tab }).click();
    await field(page, name).fill('Escrito con esfuerzo');
    // The text is typed first, since the point is what becomes of it when the right to send it
    // goes.
    await close(sandbox);
    await expect(page.getByText(/^Ya no se puede/)).toBeVisible();
    await expect(field(page, name)).toHaveValue('Escrito con esfuerzo');
  });
}

const HERE = 'Escrito aquí';
const THERE = 'Escrito allí';

/**
 * Looks the event up by its present title. It has to be called before the title is changed, as the
 * old one finds nothing afterwards.
 */
const eventCalled = (sandbox: Sandbox, title: string) =>
  [...allEvents(sandbox.world).values()].find(({ titulo }) => titulo === title);

/** A mail net keeps its account in one text. */
function mailAccount({ world }: Sandbox) {
  const net = netById(world, demoNets.mail);
  // Split anew on each access, so that the getters see what a save has written since.
  const fields = () => net.descripcion.split(';');
  return {
    get email() {
      return fields()[0];
    },
    get smtp() {
      return fields()[4];
    },
    // Replaces the fifth part and keeps the others: "a;b;c;d;old;f" becomes "a;b;c;d;new;f". With
    // fewer than five parts `with` throws a RangeError.
    set smtp(server) {
      net.descripcion = fields().with(4, String(server)).join(';');
    },
  };
}

/** The one record of the demo form's table. Each save gives it new values. */
function material({ world }: Sandbox) {
  const form = instanceOfActivity(world, demoActivities.withForm);
  const columns = named(form?.template.components, 'Materiales')?.columns;
  // Values are kept under the ids of their columns, so the labels are turned into ids first.
  const [name = 0, amount = 0] = ['Material', 'Cantidad'].map((column) => named(columns, column)?.id);
  // A function and not a constant: after a save, an object held from before would show the old
  // values. Without a row it gives a new empty object, and what is written there is lost.
  const values = () => form?.rows[0]?.values ?? {};
  return {
    get name() {
      return values()[name];
    },
    get amount() {
      return values()[amount];
    },
    set amount(value) {
      values()[amount] = value;
    },
  };
}

/**
 * Waiting for the stored name ensures that the editor has loaded before the test types over it.
 */
async function editSection(page: Page) {
  await choose(page, 'Opciones: Impresoras', 'Editar');
  await expect(field(page, 'Nombre de la sección')).toHaveValue('Impresoras');
}

/**
 * Makes the record that `material` reads. The first press opens the empty form, the second one
 * adds the record, and the last opens it for editing.
 */
async function addMaterial(page: Page) {
  await press(page, 'Añadir');
  await field(page, 'Material').fill('Teja');
  await press(page, 'Añadir');
  await press(page, 'Editar');
}

/** Editors of what others, or the person's other devices, change too, and whose methods take all fields. */
const SHARED: {
  row: string;
  open?: (page: Page) => Promise<unknown>;
  name: string;
  /** To its last page. */
  goOn?: (page: Page) => Promise<unknown>;
  save: string;
  confirm?: (page: Page) => Promise<unknown>;
  /**
   * Must give the live record, or an object that reads and writes through to it, because the test
   * changes it and later looks for the save in it.
   */
  record: (sandbox: Sandbox) => object | undefined;
  /** What changes meanwhile. */
  theirs: object;
  /**
   * The record's key under which the typed text must arrive.
   */
  mine: string;
}[] = [
  {
    row: 'newTeam-edit',
    name: 'Descripción',
    save: 'Guardar',
    record: ({ world }) => allTeams(world).get(1),
    theirs: { nombre: THERE },
    mine: 'descripcion',
  },
  {
    row: 'newNetGroup-support',
    name: 'Nombre del grupo',
    save: 'Editar grupo',
    record: ({ world }) => groupById(world, demoGroups.lakeSupport.idRed, demoGroups.lakeSupport.idGrupo),
    theirs: { descripcion: THERE },
    mine: 'nombre',
  },
  {
    row: 'newScopeIncidences',
    name: 'Nombre',
    goOn: (page) => press(page, 'Siguiente'),
    save: 'Guardar cambios',
    record: ({ world }) => scopeById(world, demoScopes.computing),
    theirs: { descripcion: THERE },
    mine: 'nombre',
  },
  {
    row: 'incidencesManageScopeSections',
    open: editSection,
    name: 'Nombre de la sección',
    goOn: (page) => press(page, 'Editar'),
    save: 'Guardar cambios',
    confirm: (page) => typePassword(page, DEMO_PASSWORD),
    // The same section that `editSection` opens.
    record: ({ world }) => scopeById(world, demoScopes.computing).sections[0],
    theirs: { resumen: 'ZZ' },
    mine: 'nombre',
  },
  {
    row: 'calendarEvent',
    open: (page) => press(page, 'Editar'),
    name: 'Descripción del evento',
    save: 'Enviar',
    record: (sandbox) => eventCalled(sandbox, 'Revisión de la semana'),
    theirs: { titulo: THERE },
    mine: 'descripcion',
  },
  {
    row: 'newCalendar-edit',
    name: 'Nombre del calendario',
    save: 'Guardar',
    record: ({ world }) => calendarById(world, 1_000_014),
    theirs: { color: '#daa520' },
    mine: 'nombre',
  },
  {
    row: 'newSchedule',
    name: 'Nombre',
    save: 'Guardar',
    record: ({ world }) => schedules(world).find(({ idDDHorario }) => idDDHorario === 3),
    theirs: { diasSemana: [5], horaInicio: '07:15' },
    mine: 'nombre',
  },
  {
    row: 'infoNet-mail',
    open: (page) => press(page, 'Activar edición'),
    name: 'Introduzca un email',
    save: 'Guardar',
    record: mailAccount,
    theirs: { smtp: 'smtp.example.org' },
    mine: 'email',
  },
  {
    row: 'formTable',
    open: addMaterial,
    name: 'Material',
    save: 'Actualizar',
    record: material,
    theirs: { amount: '12' },
    mine: 'name',
  },
];

for (const { row, open, name, goOn, save, confirm, record, theirs, mine } of SHARED) {
  test(`${row} leaves alone what has changed elsewhere since it was opened`, async ({ page, sandbox }) => {
    const stop = stops.find((one) => one.name === row);
    if (!stop) throw new Error(`No row is called ${row}`);
    await walkTo(page, sandbox, stop);
    await open?.(page);
    // Taken once and kept, since a later search by title could fail. A missing record becomes an
    // empty object, which then fails the last check for want of the typed text.
    const held = record(sandbox) ?? {};
    await field(page, name).fill(HERE);
    await goOn?.(page);
    // Comes after the editor has read the record and directly before the save. Assigning goes
    // through setters, which is how the mail account and the table's record are changed.
    Object.assign(held, theirs);
    await press(page, save);
    await confirm?.(page);
    // Both changes must be there together. For `newTeam-edit` that is `nombre` with the text from
    // there and `descripcion` with the text from here; an editor sending all that it had read
    // would undo the first.
    await expect.poll(() => held).toMatchObject({ ...theirs, [mine]: HERE });
  });
}
