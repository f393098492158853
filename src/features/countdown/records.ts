/** A countdown as it is shared in a chat: the message's text is this record as JSON. */
export interface TimerRecord {
  idTemporizador?: number;
  nombre?: string;
  /** "#" and six hexadecimal digits. */
  color?: string;
  /** Its length in seconds. */
  tiempo: number;
  /** When it runs out, in epoch milliseconds; -1 when it had run out before it was shared. */
  caduca: number;
}

/** The length of a timer that names none. */
export const timerSeconds = (tiempo: unknown) =>
  Number(tiempo) > 0 && Number.isFinite(Number(tiempo)) ? Number(tiempo) : 60;

/** The timer in a message's text, which anybody may have written: nothing when it is none. */
export function parseTimer(text: string | null | undefined): TimerRecord | undefined {
  let given: Record<string, unknown> | null;
  try {
    given = JSON.parse(text ?? '');
  } catch {
    return undefined;
  }
  const { idTemporizador, nombre, color, tiempo, caduca } = given ?? {};
  if (!['number', 'string'].includes(typeof caduca) || !Number.isFinite(Number(caduca))) return undefined;
  return {
    ...(typeof idTemporizador === 'number' && { idTemporizador }),
    ...(typeof nombre === 'string' && { nombre }),
    ...(typeof color === 'string' && /^#[\da-f]{6}$/i.test(color) && { color }),
    tiempo: timerSeconds(typeof tiempo === 'object' ? undefined : tiempo),
    caduca: Number(caduca),
  };
}
