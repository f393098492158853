/*
 * Checks that a choice on a screen already counts when the button that sends it is pressed
 * straight afterwards. A table gives the screen, the choice, the button and the service call to
 * look at, and the loop at the end makes one test of each entry. What the server received is
 * compared, not what the screen shows, since a screen may look right while an older value goes
 * out.
 */
import type { Page } from '@playwright/test';
import { stops } from '../test/walk/stops';
import { expect, test } from './support/fixtures';
import { field } from './support/locators';
import { alertWith } from './support/login';
import { choose, press } from './support/presses';
import { walkTo } from './support/walk';

type Choice = {
  /** A row of the walks. */
  screen: string;
  /**
   * Preparation whose outcome may settle before the choice under test.
   */
  before?: (page: Page) => Promise<unknown>;
  /**
   * The choice itself. It should end with its last press and wait for nothing after it, or the
   * test would no longer be about haste.
   */
  act: (page: Page) => Promise<unknown>;
  /** Pressed as soon as there is room to press it. */
  next: string;
  method: string;
  /**
   * Takes the one value of interest out of the call's params.
   */
  sent: (params: Record<string, unknown>) => unknown;
  value: unknown;
};

const CHOICES: Record<string, Choice> = {
  "a member's role": {
    screen: 'workAreaUsers',
    act: (page) => choose(page, 'Opciones: Diego Navarro Gil', 'Hacer supervisor/a'),
    next: 'Aceptar',
    method: 'areasTrabajo_updateAreaTrabajo',
    sent: (params) => params.idsPersonasAsociadasAdd,
    value: '2:1',
  },
  "a folder's colour": {
    screen: 'newFolder',
    before: (page) => field(page, 'Nombre de la carpeta').fill('Planos'),
    // The colour is offered by its hex code but sent by name, so #62de82 has to arrive as "green".
    act: (page) => choose(page, /^Seleccionar color/, 'Color #62de82'),
    next: 'Crear carpeta',
    method: 'carpetas_addCarpeta',
    sent: (params) => params.color,
    value: 'green',
  },
  'a new supervisor': {
    screen: 'incidencesManageScopeUsers',
    act: (page) => choose(page, 'Opciones: Diego Navarro Gil', 'Hacer supervisor/a'),
    next: 'Guardar',
    method: 'incidencias_setSupervisores',
    sent: (params) => params.idsPersonas,
    value: '2',
  },
  "a metaform's condition": {
    screen: 'metaForm',
    act: (page) => choose(page, /^Provincia es/, 'León'),
    next: 'Aceptar',
    method: 'metaformularios_ejecutarMetaformulario',
    // The conditions travel as JSON in base64, so they are unpacked before the chosen value can be
    // read.
    sent: (params) => JSON.parse(Buffer.from(String(params.filtros), 'base64').toString())[0][1].valor,
    value: 'León',
  },
  "a ticket's classification": {
    screen: 'newIncidence',
    async before(page) {
      await alertWith(page, 'públicos').getByRole('button').click();
      await choose(page, /^Ámbito del ticket/, 'Estudio Almendral');
      await press(page, /^Ámbito: /);
      for (const name of ['Vehículos', 'Turismos']) await page.getByRole('radio', { name, exact: true }).click();
      await press(page, 'Aceptar');
      await field(page, 'Descripción').fill('…');
      // A first classification is chosen beforehand, so a press that comes too early would send
      // the old value instead of none.
      await choose(page, /^Clasificación/, 'Leve');
    },
    act: (page) => choose(page, /^Clasificación: Leve/, 'Urgente'),
    next: 'Guardar',
    method: 'incidencias_addTicket',
    sent: (params) => params.gravedad,
    value: '3',
  },
  'the quote of a quick reply': {
    screen: 'conversation-lake',
    async act(page) {
      await page.getByRole('group').last().hover();
      await page.mouse.down();
      await page.getByRole('dialog').waitFor();
      await page.mouse.up();
      await page.getByRole('dialog').getByRole('button', { name: 'Responder', exact: true }).click();
      await field(page, 'Escribe tu mensaje aquí').click();
      await page.keyboard.type('Voy');
    },
    next: 'Enviar',
    method: 'chats_nuevoMensajeDeConversacion',
    // The id of the quoted message is not fixed, so any text that is not empty will do. A lost
    // quote fails.
    sent: (params) => params.idMensajeCitado,
    value: expect.stringMatching(/./),
  },
};

for (const [what, { screen, before, act, next, method, sent, value }] of Object.entries(CHOICES)) {
  test(`${what} counts for a press that follows at once`, async ({ page, sandbox }) => {
    const stop = stops.find(({ name }) => name === screen);
    if (stop) await walkTo(page, sandbox, stop);
    await before?.(page);
    await act(page);
    await press(page, next);
    // Polls until the first call is there, and judges only that one: a later call with the right
    // value does not make up for a wrong first one.
    await expect.poll(() => sandbox.calls(method).map(({ params }) => sent(params))[0]).toEqual(value);
  });
}
