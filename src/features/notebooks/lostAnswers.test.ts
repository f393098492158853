/*
 * Puts the adding of a page to the default notebook through the shared checks for lost answers,
 * and reads the pages held in the sandbox's world to see what the server kept.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { getRecentContent } from '@/features/recent/actions';
import { notebookPages } from '../../../sandbox/features/notebooks';
import { addNotebookPageInDefaultNotebook } from './actions';

const app = await appOnSandbox();

testLostAnswers(app, [
  {
    method: 'libretas_addPaginaALibretaPorDefecto',
    makes: true,
    mayComeTwice: true,
    open: () => [getRecentContent()],
    press: () => addNotebookPageInDefaultNotebook({ titulo: 'Cubiertas', texto: 'De zinc', color: 'azul' }),
    held: async () => notebookPages(app.sandbox.world),
  },
]);
