/*
 * Checks which language the login screen takes from the phone's list: regions are ignored, an
 * unsupported language gives way to the next (de, es gives Spanish), and English is the last
 * resort.
 */
import { expect, test } from './support/fixtures';

for (const [languages, password] of [
  [['es-MX'], 'Contraseña'],
  [['pt-BR', 'es'], 'Senha'],
  [['en-GB'], 'Password'],
  [['de', 'es'], 'Contraseña'],
  [['ja'], 'Password'],
] as const) {
  test(`a phone that prefers ${languages.join(', ')} asks for the "${password}"`, async ({ page }) => {
    await page.addInitScript((value) => Object.defineProperty(navigator, 'languages', { value }), languages);
    await page.goto('/');
    await expect(page.getByLabel(password, { exact: true })).toBeVisible();
  });
}
