import { useEffect, useState } from 'react';
import { isHexColor } from './hsv';

const WHITE = '#ffffff';
const TYPING_REST = 1000;
const WHEEL_REST = 250;

type Choice = {
  text: string;
  wheel: string;
  wrong?: boolean;
  /** The side that was changed last, until the other has followed it. */
  ahead?: 'field' | 'wheel';
};

function catchUp({ text, wheel, ahead }: Choice): Choice {
  if (ahead === 'wheel') return { text: wheel, wheel };
  return isHexColor(text) ? { text, wheel: text } : { text, wheel, wrong: true };
}

/** Keeps the typed colour and the wheel's in step, starting anew whenever the picker opens or `color` changes. */
export function useColorChoice(color: string | undefined, open: boolean) {
  const start = (text: string): Choice =>
    isHexColor(color) ? { text: color, wheel: color } : { text, wheel: isHexColor(text) ? text : WHITE };
  const [choice, setChoice] = useState(() => start(WHITE));
  const [given, setGiven] = useState({ color, open });
  if (given.color !== color || given.open !== open) {
    setGiven({ color, open });
    setChoice(start(choice.text));
  }

  useEffect(() => {
    if (!choice.ahead) return;
    const timer = setTimeout(() => setChoice(catchUp), choice.ahead === 'wheel' ? WHEEL_REST : TYPING_REST);
    return () => clearTimeout(timer);
  }, [choice]);

  return {
    ...choice,
    type: (typed: string) =>
      setChoice({ text: typed.startsWith('#') ? typed : `#${typed}`, wheel: choice.wheel, ahead: 'field' }),
    turnWheel: (wheel: string) => setChoice({ ...choice, wheel, ahead: 'wheel' }),
    /** The colour to hand back, without waiting for the timer; nothing, and the error, when it is no colour. */
    check() {
      const checked = catchUp(choice);
      setChoice(checked);
      return checked.wrong ? undefined : checked.text;
    },
  };
}
