/*
 * Keeps one preference tree per person, keyed by `idPersona`, and lets the caller read it whole,
 * replace it whole or change one leaf of it. A change by path walks down from the root, making
 * branches as it goes, and writes into the stored tree itself.
 */
import { type Call, type Feature, method } from '../core/feature';
import { int, isRecord, json, optional, record, text, wrongParam } from '../core/params';
import { defineState } from '../core/world';

type Tree = Record<string, unknown>;

const trees = defineState(() => new Map<number, Tree>());

function treeOf({ world, me }: Call): Tree {
  const tree = trees(world).get(me.idPersona) ?? {};
  trees(world).set(me.idPersona, tree);
  return tree;
}

/** The map at that path, made where it is missing. */
const branchAt = (tree: Tree, keys: string[]) =>
  keys.reduce((node, key) => {
    // `Object.hasOwn` keeps an inherited name such as `constructor` from being taken for a branch.
    // A value on the way that is not a record gives way to an empty branch, so what it held is
    // lost.
    const child = Object.hasOwn(node, key) && isRecord(node[key]) ? node[key] : {};
    node[key] = child;
    return child;
  }, tree);

export const userDefaults: Feature = {
  methods: {
    userDefaults_get: method({}, (call) => ({ data: treeOf(call) })),

    userDefaults_set: method({ data: record }, ({ world, me }, { data }) => {
      trees(world).set(me.idPersona, data);
      return { data };
    }),

    userDefaults_setPreferencia: method(
      { clave: text, path: text, valor: json, op: optional(text), position: optional(int), slice: optional(int) },
      (call, { clave, path, valor, op, position, slice }) => {
        // `clave` is kept as one key even if it has dots; only `path` is split. With `clave` "x"
        // and `path` "a.b" the branch is x.a and the leaf is "b".
        const keys = [clave, ...path.split('.')];
        // Assigning to this key would change the node's prototype instead of adding an entry.
        if (keys.includes('__proto__')) wrongParam('path');
        const branch = branchAt(treeOf(call), keys.slice(0, -1));
        const leaf = keys.at(-1) ?? '';
        if (op === 'push') {
          const list = Array.isArray(branch[leaf]) ? branch[leaf] : [];
          // Without `position` the value goes last, and without `slice` nothing is cut. Pushing c
          // at position 0 into [a, b] with `slice` 2 gives [c, a, b], then [c, a].
          branch[leaf] = list.toSpliced(position ?? list.length, 0, valor).slice(0, slice);
        } else {
          branch[leaf] = valor;
        }
        return { clave, path, op, valor: branch[leaf] };
      },
    ),
  },
};
