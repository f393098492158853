/*
 * Stores tags on objects and counts how often a person's tags are used. Tags on nets live in each
 * net's own list and can be shared; the others are personal and sit in one list per world.
 * `change` picks the place by type when writing, and `usesOf` brings both together for the count.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { flag, int, text } from '../../core/params';
import { defineState, type World } from '../../core/world';
import { myNet, myNets } from '../nets/access';

/**
 * As a filter, 0 takes in every type, nets included.
 */
const ALL = 0;
const NETS = 1;

/**
 * `idObjeto` is kept as text, so the number 12 and the text `12` name the same object.
 */
type Tagging = { tag: string; idPersona: number; tipo: number; idObjeto: string };

/** The personal tags of everything but nets, which keep their own. */
const taggings = defineState((): Tagging[] => []);

const isOn = (one: Tagging, idPersona: number, tipo: number, id: number | string) =>
  one.idPersona === idPersona && one.tipo === tipo && one.idObjeto === String(id);

/** An object's `tagsObj`, for that person. `tipo` is 3 for activities, 5 for files and 8 for messages. */
export const tagsOn = (world: World, { idPersona }: { idPersona: number }, tipo: number, id: number | string) =>
  taggings(world)
    .filter((one) => isOn(one, idPersona, tipo, id))
    .map(({ tag }) => ({ tag }));

/**
 * Adding a tag twice or removing an absent one changes nothing, so a person has a tag at most once
 * on an object.
 */
export function setTag(world: World, idPersona: number, tipo: number, id: number | string, tag: string, on = true) {
  const all = taggings(world);
  const place = all.findIndex((one) => one.tag === tag && isOn(one, idPersona, tipo, id));
  if (on && place < 0) all.push({ tag, idPersona, tipo, idObjeto: String(id) });
  if (!on && place >= 0) all.splice(place, 1);
}

function usesOf(call: Call, tipo: number): { tag: string; compartido?: boolean }[] {
  const { idPersona } = call.me;
  const nets = tipo === NETS || tipo === ALL ? myNets(call) : [];
  // From nets come the shared tags, whoever made them, and the caller's private ones.
  return [
    ...nets.flatMap(({ tags }) => tags.filter((one) => one.compartido || one.idPersona === idPersona)),
    ...taggings(call.world).filter((one) => one.idPersona === idPersona && (tipo === ALL || one.tipo === tipo)),
  ];
}

const change = (on: boolean) =>
  method({ tag: text, idObjeto: text, tipo: int, compartido: flag }, (call, { tag, idObjeto, tipo, compartido }) => {
    const { idPersona } = call.me;
    if (tipo === NETS) {
      const net = myNet(call, Number(idObjeto), compartido ? 'puedeCrearTagsCompartidos' : 'puedeCrearTags');
      // Takes out the entry that is about to be replaced or deleted. A shared tag matches whoever
      // made it, so if person 3 made it and person 7 adds it again, one entry remains, now under
      // 7. A private tag matches only the caller's own.
      const others = net.tags.filter(
        (one) => one.tag !== tag || one.compartido !== compartido || (!compartido && one.idPersona !== idPersona),
      );
      net.tags = on ? [...others, { tag, idPersona, compartido }] : others;
    } else {
      setTag(call.world, idPersona, tipo, idObjeto, tag, on);
    }
    return { tag };
  });

export const tagMethods: Feature['methods'] = {
  tags_getAllTagsDePersona: method({ tipo: int }, (call, { tipo }) => {
    const counted = new Map<string, { tag: string; compartido: boolean; numOcurrencias: number }>();
    for (const { tag, compartido = false } of usesOf(call, tipo)) {
      // Shared and private tags of the same name are counted apart, as `true:obra` and
      // `false:obra`.
      const key = `${compartido}:${tag}`;
      counted.set(key, { tag, compartido, numOcurrencias: (counted.get(key)?.numOcurrencias ?? 0) + 1 });
    }
    return [...counted.values()];
  }),
  tags_addTag: change(true),
  tags_delTag: change(false),
};
