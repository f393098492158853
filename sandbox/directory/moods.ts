/**
 * The catalogue of moods, in blocks of consecutive ids, each block with its own level. `moodById`
 * searches all blocks, while the good, regular and bad ones are also exported by themselves.
 */
export type Mood = { idFraseEstadoAnimo: number; frase: string; nivel: number };

/**
 * Ids follow the position in the list: the third phrase of a block from 101 gets 103. Add phrases
 * at the end, or the ids used in the demo tables shift to other phrases.
 */
const level = (nivel: number, firstId: number, phrases: string[]): Mood[] =>
  phrases.map((frase, index) => ({ idFraseEstadoAnimo: firstId + index, frase, nivel }));

export const goodMoods = level(1, 1, [
  'Con energía',
  'De buen humor',
  'Con ganas de empezar',
  'En racha',
  'Con mil ideas',
  'Feliz',
  'En calma',
  'A gusto con el equipo',
]);
export const regularMoods = level(2, 101, [
  'Necesito un café',
  'A medio gas',
  'Con mucho lío',
  'Ni fu ni fa',
  'Con sueño',
  'Pensando en el viernes',
]);
export const badMoods = level(3, 201, ['Hoy no es mi día', 'Sin fuerzas', 'Con estrés', 'Triste', 'De mal humor']);

/** The app knows these by their ids, so the catalogue leaves them out. */
const specialMoods = level(4, 386, [
  'Hoy es mi cumpleaños',
  'Hoy es mi aniversario en la organización',
  'Hoy es mi santo',
]);

/**
 * Shared by everyone without a mood, so replace a person's mood and do not change this object.
 */
export const NO_MOOD: Mood = { idFraseEstadoAnimo: 0, frase: '', nivel: 0 };

/**
 * Gives undefined for an unknown id; `demoPersons` then falls back to NO_MOOD.
 */
export const moodById = (id: number) =>
  [NO_MOOD, ...goodMoods, ...regularMoods, ...badMoods, ...specialMoods].find((mood) => mood.idFraseEstadoAnimo === id);
