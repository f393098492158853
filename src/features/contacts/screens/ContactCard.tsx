/*
 * Draws one contact card and offers, from the header menu, a verification QR, the card as a
 * picture and the person's vCard. The design comes from the route's card and the screen width, the
 * personal data from the store. The profile photo is fetched in the background, to be at hand when
 * the vCard is shared.
 */
import { useEffect, useMemo, useRef } from 'react';
import { useWindowDimensions, type View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { useOrientationLock } from '@/components/ui/screen/useOrientationLock';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { t } from '@/i18n';
import { verifyContact } from '../cards/actions';
import { CardFace, personalDatum } from '../cards/CardFace';
import { readDesign } from '../cards/cardDesign';
import type { ContactCardRecord } from '../cards/contactCardsSlice';
import { showVCardQR, showVerificationQR } from '../cards/QRModal';
import { fetchPhoto, shareCardPicture, shareVCard } from '../cards/shareCard';
import { buildVCard } from '../cards/vCard';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a card it draws the default design. */
    contactCard: { contactCard?: ContactCardRecord } | undefined;
  }
}

export function ContactCard({ route }: ScreenProps<'contactCard'>) {
  const dispatch = useAppDispatch();
  const card = route.params?.contactCard;
  const { width } = useWindowDimensions();
  const design = useMemo(() => readDesign(card, width), [card, width]);
  const avatar = useAppSelector(({ user }) => user.user?.dock?.perfil?.urlImagen);
  const face = useRef<View>(null);
  // A ref and not state: nothing on the screen shows the photo, so its arrival needs no new
  // render.
  const photo = useRef<string>(undefined);
  const { busy, submit } = useSubmit();

  useOrientationLock('portrait');
  // A failed download or read arrives as undefined, and the vCard is then shared without a photo.
  useEffect(() => {
    void fetchPhoto(avatar).then((fetched) => {
      photo.current = fetched;
    });
  }, [avatar]);

  // As a thunk it reads the store when the entry is chosen. The QR text is built at once, but the
  // file to share only when sharing is asked for, so it takes in a photo that arrived in between.
  const showVCard: Thunk = (_, getState) => {
    const state = getState();
    const vCard = (photo?: string) =>
      buildVCard(state.user.user ?? {}, design.configuration, { phone: personalDatum(state, 'phone'), photo });
    // A photo would not fit in a QR code.
    void showVCardQR(vCard(), () => shareVCard(vCard(photo.current)));
  };

  // The verification QR opens only if the action brought a picture.
  async function openMenu() {
    await offer([
      option('verifyContact', t('MVL_mostrar_verificacion_contacto'), 'user-check', () =>
        submit(verifyContact(), (picture) => picture && showVerificationQR(picture)),
      ),
      option('send', t('MVL_enviar_tarjeta'), 'paper-plane', () => shareCardPicture(face).catch(() => {})),
      option('vcard', t('MVL_generar_tarjeta_virtual'), 'qrcode', () => dispatch(showVCard)),
    ]);
  }
  useHeader({ openMenu });

  return (
    <>
      <CardFace ref={face} design={design} />
      {busy && <BusyCover />}
    </>
  );
}
