/*
 * Checks which language the lookup chooses and how it fills in texts. The choice is made while the
 * module loads, so the tests set the platform's languages first and then import a new copy through
 * startWith.
 */
import dayjs from 'dayjs';
import { afterAll, describe, expect, it, vi } from 'vitest';

/** Loads the lookup anew, as a start of the program does. */
function startWith(languages: () => string[]) {
  vi.spyOn(navigator, 'languages', 'get').mockImplementation(languages);
  // Without this the import would give the copy already loaded, with the language of an earlier
  // test.
  vi.resetModules();
  return import('./index');
}

const failing = () => {
  throw new Error('no language service');
};

// The date library outlives this file.
afterAll(() => void dayjs.locale('en'));

describe('the choice of language', () => {
  // A word from the table and a date from dayjs, since both must follow the same choice. 1 January
  // 2024 is a Monday.
  const shown = {
    en: ['Save', 'Monday January'],
    es: ['Guardar', 'lunes enero'],
    pt: ['Salvar', 'segunda-feira janeiro'],
  };

  it.each<[string, keyof typeof shown, () => string[]]>([
    ['German, then Spanish', 'es', () => ['de-DE', 'es-MX', 'en']],
    ['no supported language', 'en', () => ['de', 'fr-FR']],
    ['Brazilian Portuguese', 'pt', () => ['pt-BR', 'es']],
    ['a failing service', 'en', failing],
    ['a tag with an underscore', 'es', () => ['ES_es']],
    ['English before Spanish', 'en', () => ['en-GB', 'es']],
  ])('%s gives texts and date names in %s', async (_, locale, languages) => {
    const { i18n, t } = await startWith(languages);
    expect(i18n.locale).toBe(locale);
    expect([t('MSG_guardar'), dayjs('2024-01-01').format('dddd MMMM')]).toEqual(shown[locale]);
  });

  it('holds when the phone changes its language', async () => {
    // The getter reads this variable, so it gives 'pt' after the load, and the text must still be
    // Spanish.
    let languages = ['es'];
    const { t } = await startWith(() => languages);
    languages = ['pt'];
    expect(t('MSG_guardar')).toBe('Guardar');
  });
});

describe('the lookup', () => {
  const spanish = async () => (await startWith(() => ['es'])).t;

  it('fills placeholders, also with zero and every time they occur', async () => {
    const t = await spanish();
    expect(t('TEMPLATE_subiendo_NUM_de_TOTAL', { num: 0, total: 1200 })).toBe('Subiendo 0 de 1200');
    expect(t('unknown', { defaultValue: '{{num}} + {{num}}', num: 2 })).toBe('2 + 2');
  });

  it('interprets nothing in what people wrote', async () => {
    const t = await spanish();
    // In a plain replacement string $& would insert the matched text, and a second pass would fill
    // the placeholder within nombre.
    const values = { nombre: '{{texto}}', reaccion: '$&', texto: '<b>\\n</b>' };
    expect(t('TEMPLATE_NOMBRE_ha_reaccionado_REACCION_a_TEXTO', values)).toBe(
      '{{texto}} ha reaccionado $& a "<b>\\n</b>"',
    );
  });

  it('uses the default text only for a key that the table lacks', async () => {
    const t = await spanish();
    const title = (type: number) => t(`MSG_tipo_notificacion_${type}`, { defaultValue: 'Del servidor' });
    expect([title(10), title(999)]).toEqual(['Nueva tarea', 'Del servidor']);
  });
});
