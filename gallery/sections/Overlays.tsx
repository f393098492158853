/*
 * Opens alerts, a toast, banners, an anchored menu, a sheet and two stacked modals from buttons.
 * Calls that give an answer return a promise, whose result goes to tell and shows up in answers.
 * The dialog modal is opened from inside the screen modal, and its buttons repeat the same calls
 * so they can be seen above both.
 */
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { confirm } from '@/components/ui/overlays/confirm';
import { openMenu } from '@/components/ui/overlays/openMenu';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showBanner } from '@/components/ui/overlays/showBanner';
import { showToast } from '@/components/ui/overlays/showToast';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { endSessionScope } from '@/core/sessionScope';
import { useAnswers } from '../Answers';
import { manyOptions, samplePicture } from '../manyEntries';
import { Specimen } from '../Specimen';

/**
 * The trailing space matters, since repeat(14) joins the copies end to end, giving a message of
 * roughly 1,300 characters.
 */
const long = 'The document could not be signed because its certificate expired before the request was sent. ';

export default function Overlays() {
  const { tell, answers } = useAnswers();
  const [screen, setScreen] = useState(false);
  const [dialog, setDialog] = useState(false);
  // Shared by the Question button and the one in the dialog, so the same confirmation can be asked
  // with or without modals beneath it.
  const askToDelete = () =>
    confirm('Delete the task?', 'This cannot be undone.', { acceptText: 'Delete', destructive: true }).then(tell);
  // No duration is passed, unlike the passing banner with its 3000, and the answer is told once
  // the banner's promise settles.
  const offline = () =>
    showBanner({ type: 'error', title: 'No connection', message: 'Check your network.' }).then(tell);
  // The alert isn't awaited, so the session scope ends while the alert has just been requested.
  // Awaiting it would put off the end of the session until the user had answered.
  const endSession = () => {
    void showAlert('Session expired', 'Sign in again.');
    endSessionScope('expired');
  };

  // Each modal has its own flag, and only a button within the screen sets the dialog's. The dialog
  // is declared before the screen although it opens later, so stacking above it can't be read from
  // the order here.
  return (
    <>
      <Specimen title="Alerts" row>
        <Button title="Notice" onPress={() => showAlert('Saved', 'Your changes were saved.').then(tell)} />
        <Button title="Question" onPress={askToDelete} />
        <Button
          title="Long alert"
          onPress={() =>
            showAlert(long, long.repeat(14), [
              { text: 'Keep editing this draft' },
              { text: 'Discard everything', style: 'destructive' },
              { text: 'Save for later' },
            ]).then(tell)
          }
        />
      </Specimen>
      <Specimen title="Toast and banners" row>
        <Button title="Toast" onPress={() => showToast('Copied to the clipboard')} />
        <Button title="Lasting banner" onPress={offline} />
        <Button
          title="Passing banner"
          onPress={() =>
            showBanner({
              type: 'info',
              title: 'Lucía Ortega',
              message: long,
              image: samplePicture('#e8387c'),
              duration: 3000,
            }).then(tell)
          }
        />
      </Specimen>
      <Specimen title="Anchored menu" row style={{ justifyContent: 'space-between' }}>
        <MenuButton title="Left menu" tell={tell} />
        <MenuButton title="Right menu" tell={tell} />
      </Specimen>
      <Specimen title="Modals, one above another" row>
        <Button title="Screen" onPress={() => setScreen(true)} />
      </Specimen>
      {answers}

      <AppModal
        variant="dialog"
        label="Dialog"
        visible={dialog}
        onClose={() => setDialog(false)}
        style={{ padding: 20, gap: 12 }}
      >
        <Text>A dialog above the screen.</Text>
        <Button title="Ask above" onPress={askToDelete} />
        <Button title="Sheet above" onPress={() => chooseOption(manyOptions(3)).then((chosen) => tell(chosen?.name))} />
        <Button title="Banner above" onPress={offline} />
        <Button title="Toast above" onPress={() => showToast('Copied to the clipboard')} />
        <Button title="End the session" onPress={endSession} />
      </AppModal>
      <AppModal label="Screen" visible={screen} onClose={() => setScreen(false)}>
        <HeaderModal title="A modal screen" onCloseModal={() => setScreen(false)} />
        <Button title="Dialog" onPress={() => setDialog(true)} style={{ margin: 20 }} />
      </AppModal>
    </>
  );
}

/**
 * Each button owns its anchor, so two of them in one row open their menus against different views.
 */
function MenuButton({ title, tell }: { title: string; tell: (answer: unknown) => void }) {
  // Filled in by React on mounting. It is read inside open, at the time of the press, because
  // during the first render it is still null.
  const anchor = useRef<View>(null);
  const open = async () => {
    // The entries cover an ordinary item, a long name, a disabled item, a separator and an icon
    // with its own colour. Ids tell them apart in the answer, so they need to be distinct, the
    // separator's included.
    const chosen = await openMenu(anchor.current, [
      { id: 'edit', name: 'Edit', icon: { type: 'FontAwesome6Pro', name: 'pen' } },
      {
        id: 'copy',
        name: 'Copy to another calendar of mine or of my team',
        icon: { type: 'FontAwesome6Pro', name: 'copy' },
      },
      { id: 'share', name: 'Share', icon: { type: 'FontAwesome6Pro', name: 'share' }, disabled: true },
      { id: '_separator-1', separator: true },
      { id: 'delete', name: 'Delete', icon: { type: 'FontAwesome6Pro', name: 'trash', color: '#E74C3C' } },
    ]);
    // When no entry was chosen, the optional access passes undefined to tell instead of throwing.
    tell(chosen?.id);
  };
  return (
    <View ref={anchor}>
      <Button title={title} onPress={open} />
    </View>
  );
}
