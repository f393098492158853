/**
 * The two demo organisations, their shared password rule and the lookup by id. These ids also go
 * into the membership circles and the ids of the environment nets.
 */
export const ALMENDRAL = 1;
export const MAREA = 2;

/**
 * The pattern travels as text, hence the doubled backslashes. Its lookaheads ask for the kinds of
 * character, and the last part sets the length and bars spaces.
 */
const passwordRule = {
  regexp: '^(?=.*\\d)(?=.*[a-z])(?=.*[A-Z])(?=.*[^A-Za-z0-9])\\S{12,32}$',
  formatopassword: 'Entre 12 y 32 caracteres, sin espacios, con mayúsculas, minúsculas, un número y un símbolo.',
};

export const organisations = [
  {
    idEntorno: ALMENDRAL,
    nombre: 'Estudio Almendral',
    domain: 'almendral.example',
    subirNomina: true,
    ...passwordRule,
  },
  { idEntorno: MAREA, nombre: 'Cooperativa Marea', domain: 'marea.example', subirNomina: false, ...passwordRule },
];

/**
 * An unknown id is a mistake in the program, so this throws a plain error instead of refusing the
 * call.
 */
export function organisationById(idEntorno: number) {
  const organisation = organisations.find((candidate) => candidate.idEntorno === idEntorno);
  if (!organisation) throw new Error(`There is no organisation ${idEntorno}.`);
  return organisation;
}
