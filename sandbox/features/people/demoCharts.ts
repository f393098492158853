/*
 * Holds the sample organisation charts of two organisations as nested trees. `node` builds the
 * trees, and `organisations.ts` flattens them and derives the node ids from their position, so the
 * order of siblings is part of the data.
 */
import { ALMENDRAL, MAREA } from '../../directory/organisations';

/**
 * `persons` has the ids of those who stand directly in this node, not in its children. A person
 * may be in several nodes of one chart, as 11 is in Producción, Proyectos and Arquitectura.
 */
export type DemoNode = { nombre: string; persons: number[]; children: DemoNode[] };

/**
 * Children are rest arguments, so a leaf gets an empty array and `flatten` can walk it without a
 * check.
 */
const node = (nombre: string, persons: number[], ...children: DemoNode[]): DemoNode => ({ nombre, persons, children });

/**
 * Each organisation has one chart with `principal: true`, which is returned when a request names
 * no chart. `idOrganigrama` also becomes the id of the root node and the prefix of the ids below
 * it, so it must be unique.
 */
export const demoCharts = [
  {
    idOrganigrama: 'departamentos',
    idEntorno: ALMENDRAL,
    principal: true,
    nombre: 'Departamentos',
    descripcion: 'Quién hace qué en el estudio, de la primera idea a la entrega de llaves.',
    color: '#1E5F8E',
    nodes: [
      node('Dirección', [1, 38]),
      node(
        'Producción',
        [11],
        node(
          'Proyectos',
          [11],
          node('Arquitectura', [2, 11, 16, 29, 36]),
          node('Ingeniería', [20, 21]),
          node('Paisaje', [27]),
        ),
        node('Obra', [13, 15, 31, 32, 35]),
        node('Diseño', [14, 22, 23, 33]),
      ),
      node(
        'Servicios',
        [],
        node('Administración', [3, 4, 28, 34]),
        node('Personas', [12, 26]),
        node('Tecnología', [6, 17, 25, 30]),
      ),
      node('Comercial', [18, 19, 24, 37]),
      node('Innovación', []),
    ],
  },
  {
    idOrganigrama: 'centros_de_trabajo',
    idEntorno: ALMENDRAL,
    principal: false,
    nombre: 'Centros de trabajo',
    descripcion: '',
    color: '#1B7F5A',
    nodes: [
      node(
        'Madrid',
        [],
        node('Estudio', [1, 2, 4, 11, 14, 16, 17, 20, 22, 23, 26, 28, 29]),
        node('Taller', [13, 31, 32, 35]),
      ),
      node('Valencia', [3, 6, 12, 15, 18, 21, 24, 27, 30, 33, 36]),
    ],
  },
  {
    idOrganigrama: 'comites_2026',
    idEntorno: ALMENDRAL,
    principal: false,
    nombre: 'Comités',
    descripcion: 'Los grupos que se reúnen cada mes.',
    color: '#7A3E9D',
    nodes: [
      node('Seguridad y salud', [13, 26, 32]),
      node('Igualdad', [12, 20, 23]),
      node('Sostenibilidad', [2, 27, 30]),
    ],
  },
  {
    idOrganigrama: 'cooperativa',
    idEntorno: MAREA,
    principal: true,
    nombre: 'La cooperativa',
    descripcion: 'Del barco a la tienda.',
    color: '#0F7C8A',
    nodes: [
      node('Consejo rector', [101, 103]),
      node('En el mar', [105, 109]),
      node('En tierra', [], node('Oficina', [104, 110]), node('Lonja y ventas', [106, 107, 108, 111])),
    ],
  },
];
