/** The mark beside the name, 27 : 8, for light grounds. */
export { default as logoQuelva } from './logoQuelva.png';
/** The mark above the name, 80 : 114, for light grounds. */
export { default as quelva_azul } from './quelva_azul.png';
/** The same in white, for dark grounds. */
export { default as quelva_blanco } from './quelva_blanco.png';
