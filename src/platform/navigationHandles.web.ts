import { isUnusedEscape } from './dismissKey.web';
import type { NavigationHandles } from './navigationHandles';
import { expose } from './twins';

export function offerNavigation(handles: NavigationHandles) {
  expose('navigation', handles);
  // The window hears a key last, when all who dismiss something with it have had their turn.
  window.onkeydown = (event) => {
    if (!isUnusedEscape(event) || event.repeat) return;
    // Releasing the key would dismiss the question that leaving a form may open, so that has to come first.
    window.addEventListener('keyup', () => handles.goBack(), { once: true });
  };
}
