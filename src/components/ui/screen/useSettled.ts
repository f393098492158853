import { useLayoutEffect, useRef } from 'react';

/** The last value from a settled moment: meanwhile, the rows of a list must not lose their place. */
export function useSettled<Value>(value: Value, isSettled: boolean): Value {
  const settled = useRef(value);
  useLayoutEffect(() => {
    if (isSettled) settled.current = value;
  });
  return isSettled ? value : settled.current;
}
