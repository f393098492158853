/**
 * Keeps listeners in a set, so a function added twice is called once and either remover drops it.
 */
export function createListeners<Value>() {
  const listeners = new Set<(value: Value) => void>();
  return {
    add(listener: (value: Value) => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    emit(value: Value) {
      // Loops over a copy, so a listener added during a round first hears the next one.
      for (const listener of [...listeners]) listener(value);
    },
  };
}
