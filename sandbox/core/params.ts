import { refuse } from './refusal';

/** Parameters arrive loosely typed: 7 and [7] both as "7", [] as "", true as "1". A reader gives the meant value. */
export type Reader<Value> = (value: unknown, name: string) => Value;
export type Shape = Record<string, Reader<unknown>>;
export type ParamsOf<S extends Shape> = { [Name in keyof S]: ReturnType<S[Name]> };
export type RawParams = Record<string, unknown>;

export class Upload {
  readonly name: string;
  readonly bytes: Buffer;

  constructor(name: string, bytes: Buffer) {
    this.name = name;
    this.bytes = bytes;
  }
}

export const wrongParam = (name: string) => refuse(`Error en los parámetros de entrada: ${name}`);

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const text: Reader<string> = (value, name) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : wrongParam(name);

/** Phones add a space after a suggested word, which the platform takes off names. */
export const title: Reader<string> = (value, name) => text(value, name).trim();

export const int: Reader<number> = (value, name) =>
  /^-?\d+$/.test(text(value, name)) ? Number(value) : wrongParam(name);

export const decimal: Reader<number> = (value, name) =>
  Number.isFinite(Number(text(value, name))) ? Number(value) : wrongParam(name);

/** Absent is false. */
export const flag: Reader<boolean> = (value) => value === true || value === 1 || value === '1' || value === 'true';

export const ints: Reader<number[]> = (value, name) => {
  if (value === '') return [];
  return (Array.isArray(value) ? value : text(value, name).split(',')).map((item) => int(item, name));
};

/** A value sent as JSON text, or as it is. */
export const json: Reader<unknown> = (value, name) => {
  if (typeof value !== 'string') return value === undefined ? wrongParam(name) : value;
  try {
    return JSON.parse(value);
  } catch {
    return wrongParam(name);
  }
};

export const record: Reader<Record<string, unknown>> = (value, name) => {
  const parsed = json(value, name);
  return isRecord(parsed) ? parsed : wrongParam(name);
};

export const upload: Reader<Upload> = (value, name) => (value instanceof Upload ? value : wrongParam(name));

/** A parameter that the app must always send with this value, so that dropping it fails a test. */
export const fixed =
  <Value extends string | number | boolean>(expected: Value): Reader<Value> =>
  (value, name) => {
    if (value === undefined || value === null) wrongParam(name);
    const isExpected =
      typeof expected === 'boolean' ? flag(value, name) === expected : String(value) === String(expected);
    return isExpected ? expected : wrongParam(name);
  };

export const optional =
  <Value>(reader: Reader<Value>): Reader<Value | undefined> =>
  (value, name) =>
    value === undefined || value === null ? undefined : reader(value, name);

export const readParams = <S extends Shape>(shape: S, raw: RawParams) =>
  Object.fromEntries(Object.entries(shape).map(([name, read]) => [name, read(raw[name], name)])) as ParamsOf<S>;
