import { showAlert } from '@/components/ui/overlays/showAlert';
import { getStackRoutes, goBack } from '@/core/navigation/navigation';

/** Closes the screen in front once the person has read the text, unless another has come over it meanwhile. */
export async function tellAndClose(text: string) {
  const top = () => getStackRoutes().at(-1)?.key;
  const screen = top();
  await showAlert(text, '', undefined, { cancelable: false });
  if (top() === screen) goBack();
}
