/*
 * Lets the person arrange and style a card and save it. Dropped frames and the colour screen both
 * go through `change`, which sets the new design and puts the former one on a stack for undo.
 * Saving asks its questions first, then adds or edits the card, reloads it and goes back. The
 * leave guard offers the same save while the design is not the one last saved.
 */
import { useRef, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useOrientationLock } from '@/components/ui/screen/useOrientationLock';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addContactCard, editContactCard, getContactCard } from '../cards/actions';
import { CardFace, type Frame } from '../cards/CardFace';
import { type ContactCardDesign, type Positions, readDesign, type Size, writeDesign } from '../cards/cardDesign';
import type { ContactCardRecord } from '../cards/contactCardsSlice';
import { DraggableFrame, Guide } from '../cards/DraggableFrame';
import { askCardName } from '../cards/ModalContactCardName';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a card it designs a new one. */
    contactCardConfiguration: { contactCard?: ContactCardRecord } | undefined;
  }
}

/**
 * Yes is button 0, so only that answer gives true.
 */
async function askWhetherActive() {
  const buttons = [{ text: t('MSG_si') }, { text: t('MSG_no') }];
  return (
    (await showAlert(t('MSG_atencion'), t('MVL_quiere_usar_esta_tarjeta_como_predeterminada_PREGUNTA'), buttons, {
      cancelable: false,
    })) === 0
  );
}

export function ContactCardConfiguration({ navigation, route }: ScreenProps<'contactCardConfiguration'>) {
  const { width } = useWindowDimensions();
  // Once a new card has been added it is this one, and saving again edits it.
  const [card, setCard] = useState(route.params?.contactCard);
  // Design and history share one state, so that an undo changes both in one update. After designs
  // A, B and C, `earlier` is [A, B]; undoing shows B and leaves [A].
  const [{ design, earlier }, setHistory] = useState(() => ({
    design: readDesign(card, width),
    earlier: [] as ContactCardDesign[],
  }));
  // Compared by reference. `change` builds a new object each time, so an edit after a save counts
  // as unsaved, and undoing it brings back the saved object itself.
  const [saved, setSaved] = useState<ContactCardDesign>();
  const [dragging, setDragging] = useState(false);
  // A save that fails proposes the same name again.
  const lastName = useRef<string>(undefined);
  const { busy, submit } = useSubmit();
  // `mayLeave` and `openMenu` are used above the place where they are written, which works because
  // function declarations are hoisted. As `const` arrows they would throw here.
  const allowLeaving = useLeaveGuard(design !== saved, mayLeave);

  useOrientationLock('portrait');
  useHeader({ openMenu });

  // The updater form starts from the latest state, so a call from an older closure, such as the
  // one given to the colour screen, does not bring back an old arrangement.
  const change = (changed: Partial<ContactCardDesign>) =>
    setHistory((before) => ({ design: { ...before.design, ...changed }, earlier: [...before.earlier, before.design] }));

  async function save() {
    const nombre = card ? undefined : await askCardName({ currentName: lastName.current });
    // Without a name a new card is not saved. An existing card is never asked for one.
    if (!card && nombre === undefined) return;
    lastName.current = nombre;
    // A card that is already active raises no question. `activa` then stays undefined, goes into
    // the edit like that, and is read as true below.
    const activa = card?.activa ? undefined : await askWhetherActive();
    const saving: ServerAction = async (dispatch) => {
      // The questions may have stayed open while the session ended.
      if (!navigation.isFocused()) return CANCELLED;
      const outcome = await dispatch(
        card
          ? editContactCard({ idTarjetaContacto: card.idTarjetaContacto, ...writeDesign(design), activa })
          : addContactCard({ nombre: nombre ?? '', ...writeDesign(design), activa: !!activa }),
      );
      // A card whose id did not come exists all the same: staying would invite a second one.
      if (!outcome.ok || outcome.data === undefined) return outcome;
      // From here on the card has an id, so if the reload below fails, the next save edits it
      // instead of adding another.
      setCard({ idTarjetaContacto: outcome.data, activa: activa ?? true });
      setSaved(design);
      // The outcome of this reload stands for the whole save.
      return dispatch(getContactCard({ idTarjetaContacto: outcome.data }));
    };
    // The guard is lifted by hand before going back, so that leaving does not depend on the new
    // `saved` having been rendered.
    await submit(saving, () => {
      allowLeaving();
      navigation.goBack();
    });
  }

  async function mayLeave(signal?: AbortSignal) {
    const pressed = await showAlert(
      t('MSG_atencion'),
      t('MSG_desea_guardar_los_cambios_PREGUNTA'),
      [
        { text: t('MSG_descartar'), style: 'destructive' },
        { text: t('MSG_guardar') },
        { text: t('MSG_cancelar'), style: 'cancel' },
      ],
      { cancelable: false, signal },
    );
    // Only discarding, button 0, lets the person leave at once. Saving answers false as well,
    // because `save` goes back by itself when it is done.
    if (pressed === 1) void save();
    return pressed === 0;
  }

  // Undo takes the last design off the stack. The reset empties the stack too, so it cannot be
  // undone.
  async function openMenu() {
    const { configuration } = design;
    const previous = earlier.at(-1);
    await offer([
      option('configureColors', t('MVL_configurar_color_y_visibilidad'), 'palette', () =>
        push('contactCardConfigureColors', {
          configuration,
          // However many settings were altered on the colour screen, accepting them makes one step
          // for undo.
          handleSetData: (configuration) => change({ configuration }),
        }),
      ),
      previous &&
        option('undo', t('MSG_deshacer'), 'rotate-left', () =>
          setHistory({ design: previous, earlier: earlier.slice(0, -1) }),
        ),
      option('reset', t('MVL_volver_a_la_configuracion_por_defecto'), 'arrows-rotate', () =>
        setHistory({ design: readDesign(undefined, width), earlier: [] }),
      ),
      option('save', t('MSG_guardar'), 'floppy-disk', save),
    ]);
  }

  const drawFrame = (frame: Frame, seen: Positions, area: Size) => (
    <DraggableFrame
      {...frame}
      area={area}
      onLift={() => setDragging(true)}
      onDrop={(place) => {
        // Cleared before `place` is looked at, so the guide goes away even when the drop gives no
        // place.
        setDragging(false);
        // The others too, since the person has arranged what they see.
        if (place) change({ positions: { ...seen, [frame.id]: place } });
      }}
    />
  );

  return (
    <>
      <CardFace design={design} drawFrame={drawFrame}>
        {dragging && <Guide />}
      </CardFace>
      {busy && <BusyCover />}
    </>
  );
}
