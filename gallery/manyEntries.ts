/*
 * Builds lists of a requested length for the gallery, and small pictures in a chosen colour. The
 * entries derive from their index alone, so the same count gives the same list.
 */
import type { ListedPerson } from '@/containers/picker/PersonRow';

/**
 * Eleven names and seven surnames share no factor, so 77 people pass before a full name repeats.
 */
const names = ['Álvaro', 'Begoña', 'Carmen', 'Daniel', 'Elena', 'Íñigo', 'Lucía', 'Mateo', 'Nuria', 'Óscar', 'Paula'];
const surnames = ['García', 'Núñez', 'Ferreira', 'López', 'Martín', 'Ortega', 'Ruiz'];
const towns = ['Ávila', 'Bilbao', 'Cádiz', 'Girona', 'León', 'Lugo', 'Málaga'];

export const manyOptions = (count: number) =>
  Array.from({ length: count }, (_, id) => {
    // The id keeps names distinct when the towns start over: id 8 gives 'Bilbao 8'.
    const name = `${towns[id % towns.length]} ${id}`;
    return { id, name, Valor: name };
  });

export const manyPeople = (count: number): ListedPerson[] =>
  Array.from({ length: count }, (_, index) => {
    // Index 12 gives 'Begoña Ortega', from positions 1 and 5.
    const nombre = names[index % names.length];
    const apellidos = surnames[index % surnames.length];
    return {
      idPersona: index + 1,
      nombre,
      apellido1: apellidos,
      apellidos,
      nombreCompleto: `${nombre} ${apellidos}`,
      email: `persona${index + 1}&#64;example.org`,
      interno: index % 4 !== 3,
      entorno: { nombre: 'Talleres del Norte' },
      estado: { idEstadoPersona: index % 5 },
    };
  });

/**
 * `btoa` accepts only Latin-1 characters, which the colour must respect.
 */
export const samplePicture = (color: string) =>
  `data:image/svg+xml;base64,${btoa(
    `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><path fill="${color}" d="M0 0h60v60H0z"/><path fill="#fff" d="M12 44l13-24 9 15 5-7 9 16z"/></svg>`,
  )}`;
