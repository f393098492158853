import { expect, test } from 'vitest';
import { initialsOf } from './initials';

test.each([
  ['Equipo de ventas', 'EDV'],
  ['Grupo 2024', 'G2'],
  ['casaDelLago norte', 'CDL'],
  ["l'Àtic🎉 1️⃣ obra", 'LAO'],
  ['🎉✅', ''],
])('%s has the initials "%s"', (name, initials) => expect(initialsOf(name)).toBe(initials));
