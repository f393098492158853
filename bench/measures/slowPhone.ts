/*
 * Gives the seconds a person waits on a slowed processor for the home, a chat, a tab and a sent
 * message. The organisation and the chat list are grown before a phone opens. New phones are
 * slowed before they load, to time the home; other phones reach the home at full speed and are
 * slowed afterwards, for the presses. Each figure is a median that runs until the result is
 * painted, and is reported without failing the run.
 */
import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { accounts } from '../../sandbox/directory/accounts';
import { growOrganisation } from '../../sandbox/directory/growOrganisation';
import { ALMENDRAL } from '../../sandbox/directory/organisations';
import { growChatList } from '../../sandbox/features/chats/demoChats';
import { type Figure, type Measure, median, upTo } from '../measure';
import { atHome, calm, has, push, time } from '../phones';

// What a person waits for, with the processor slowed four times. Nothing on these ways pauses on purpose.

const WHO = 'regular';
const ROUNDS = 3;
/**
 * Each tab differs from the one before it. Pressing the tab that is already selected would meet
 * the condition at once and time nothing.
 */
const TABS = ['Últimas acciones', 'Inicio', 'Escritorio', 'Inicio'];

async function slowDown(page: Page, rate = 4) {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** A task that is queued from a frame's callback runs when that frame has been painted. */
const PAINTED =
  'new Promise((painted) => requestAnimationFrame(() => scheduler.postTask(painted, { priority: "user-blocking" })))';

/** Milliseconds from a press until what it brings is painted. */
async function press(page: Page, label: string, condition: string) {
  await calm(page);
  // The press, the wait and both clock readings run inside the page, so that the messages between
  // the test and the browser are not timed. The last element whose label fits is pressed.
  return page.evaluate<number>(`(async () => {
    const button = [...document.querySelectorAll('[aria-label^="${label}"]')].at(-1);
    const began = performance.now();
    await probe.timeUntil(() => button.click(), () => ${condition});
    await ${PAINTED};
    return performance.now() - began;
  })()`);
}

/**
 * Takes milliseconds and gives the median in seconds, as the goal is: 400 ms becomes 0.4. The
 * detail keeps the shortest and longest time in milliseconds.
 */
const seconds = (name: string, times: number[], goal: number): Figure => ({
  name: `Slowed 4 times: ${name}`,
  value: median(times) / 1000,
  unit: 's',
  goal,
  failsNothing: true,
  detail: `${Math.round(Math.min(...times))} to ${Math.round(Math.max(...times))} ms`,
});

export const measure: Measure = async (bench) => {
  const { sandbox } = bench;
  growOrganisation(sandbox.world, ALMENDRAL, 600);
  growChatList(sandbox.world, accounts[WHO].idPersona, 500);
  const times: Record<'home' | 'chat' | 'tab' | 'sent', number[]> = { home: [], chat: [], tab: [], sent: [] };

  for (const _ of upTo(ROUNDS)) {
    const page = await bench.newPhone(sandbox);
    await storeSession(page, sandbox, WHO);
    await slowDown(page);
    // Has to be added before the navigation, so that the observer is there before the app draws.
    // It resolves with the page's clock, which began with the navigation, so the time covers
    // loading as well as drawing.
    await page.addInitScript(`window.atHome = new Promise((resolve) => {
      const observer = new MutationObserver(() => {
        if (!${has('[data-testid=home] [role=tab]')}) return;
        observer.disconnect();
        ${PAINTED}.then(() => resolve(performance.now()));
      });
      observer.observe(document, { subtree: true, childList: true });
    })`);
    await page.goto('/');
    times.home.push(await page.evaluate<number>('atHome'));
    await page.close();
  }

  // The phones start together, but their presses are measured one phone after another, so that
  // they do not compete for the processor.
  for (const page of await Promise.all(upTo(ROUNDS).map(() => atHome(bench, sandbox, WHO)))) {
    await slowDown(page);
    for (const tab of TABS) {
      times.tab.push(await press(page, tab, has(`[role=tab][aria-label^="${tab}"][aria-selected=true]`)));
    }
    await time(page, push('chat'), has('[role=searchbox]'));
    await page.getByRole('searchbox').last().fill('Estudio');
    await page
      .getByRole('button', { name: /^Estudio/ })
      .last()
      .waitFor();
    times.chat.push(await press(page, 'Estudio', has('[role=group][aria-label*=":"]')));
    for (const _ of upTo(3)) {
      // The time makes each text new; with a repeated one, the bubble of an earlier message would
      // satisfy the condition before the press.
      const text = `Voy en ${Date.now()} minutos`;
      await page.getByRole('textbox', { name: 'Escribe tu mensaje aquí' }).fill(text);
      const inBubble = `[...document.querySelectorAll('[role=group]')].some((bubble) => bubble.textContent.includes('${text}'))`;
      // Listening starts before the press, since the response could otherwise arrive unnoticed. It
      // is awaited after the timing, so the figure covers the bubble's appearance and not the
      // server's answer, and the next message starts with this one settled.
      const confirmed = page.waitForResponse('**/chats_nuevoMensajeDeConversacion');
      times.sent.push(await press(page, 'Enviar', inBubble));
      await confirmed;
    }
    await page.close();
  }

  return [
    seconds('the home, with nothing cached', times.home, 3),
    seconds('a chat of 250 messages, first opened', times.chat, 1),
    seconds('a tab of the home', times.tab, 0.4),
    seconds('a sent message shown, with 500 chats', times.sent, 0.1),
  ];
};
