/*
 * Draws a contact card: a background, then the signed-in person's elements at the places the
 * design gives them, then any children on top. Drawing is a loop: each frame reports its height on
 * layout, the heights and the card's own size go through `fitOnCard`, and the resulting places are
 * drawn again. Frames are drawn by `drawFrame`, so an editor can supply draggable ones while a
 * plain view uses still ones.
 */
import { Fragment, type ReactNode, type Ref, useState } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewProps, type ViewStyle } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useAppSelector, useMe } from '@/core/store/hooks';
import type { RootState } from '@/core/store/store';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { getNetById } from '@/features/nets/actions/nets';
import { getPersonalData, PERSONAL_DATA, type PersonalDatum, personalDataKeys } from '@/features/nets/personalData';
import { CardGradient } from './CardGradient';
import {
  COMPANY_IMAGE,
  type ContactCardDesign,
  type ElementId,
  fitOnCard,
  type Point,
  type Positions,
  type Size,
} from './cardDesign';

/**
 * The values hang under the id of the person's own net. While the person, the net or its values
 * are not there yet, the result is undefined.
 */
export const personalDatum = ({ user, keysValuesNets }: RootState, datum: PersonalDatum) =>
  keysValuesNets.keysValues[user.user?.redMiQuelva?.idRed ?? 0]?.[PERSONAL_DATA]?.keysValues?.[personalDataKeys[datum]];

/**
 * What a frame drawer gets. It must pass `onLayout` on to the view it draws, or the element's
 * height stays 0 and the fit is wrong.
 */
export type Frame = Pick<ViewProps, 'onLayout' | 'children'> & { id: ElementId; place: Point; style: ViewStyle };

export const placed = ({ x, y }: Point): ViewStyle => ({ position: 'absolute', left: x, top: y });

/**
 * The place comes after the style so that it wins. `id` is taken out because it is an element's
 * name and not meant for the view.
 */
const stillFrame = ({ id: _, place, style, ...view }: Frame) => <View {...view} style={[style, placed(place)]} />;

type Props = {
  design: ContactCardDesign;
  /** The editor's frames can be dragged. It also learns where the others are seen. */
  drawFrame?: (frame: Frame, seen: Positions, card: Size) => ReactNode;
  /**
   * Drawn after the elements, so they lie over them.
   */
  children?: ReactNode;
  /**
   * Points to the card itself, not to the scroll view around it.
   */
  ref?: Ref<View>;
};

/** No lower, or its lines would lie over one another: a phone on its side scrolls it. */
const LEAST_HEIGHT = 530;

/** The signed-in person's own data over a design. It fills its parent. */
export function CardFace({ design: { positions, configuration: look }, drawFrame = stillFrame, children, ref }: Props) {
  // The height starts at the least one, not at 0: on a card of height 0, `fitOnCard` would put
  // every frame at the top until the first layout.
  const [card, setCard] = useState<Size>({ width: 0, height: LEAST_HEIGHT });
  // Measured heights by element. One that has not been laid out yet counts as 0 in the fit.
  const [heights, setHeights] = useState<Partial<Record<ElementId, number>>>({});
  const me = useMe();
  const workPhone = useAppSelector((state) => personalDatum(state, 'workPhone'));
  // The fallback 0 means "no net": it is falsy, so the loads below get no action to run.
  const [ownNet = 0, idRed = 0] = [me?.redMiQuelva?.idRed, me?.redEntorno?.idRed];
  useLoad(ownNet ? getPersonalData : undefined, ownNet);
  const emblem = useLoad(idRed ? getNetById : undefined, { idRed }).data?.urlImagen;
  const avatar = me?.dock?.perfil?.urlImagen;

  // The design fixes every size and place, so the phone's text size must not move them.
  const line = (text: string | undefined, color: string, fontSize: number, fontWeight: 'bold' | 'normal' = 'normal') =>
    !!text && (
      <Text allowFontScaling={false} style={[styles.line, { color, fontSize, fontWeight }]}>
        {text}
      </Text>
    );
  // The icon and the text have sizes of their own in the design. Without a text the whole row
  // goes, icon included.
  const contactRow = (icon: GlyphName, text: string | undefined) =>
    !!text && (
      <View style={styles.contactRow}>
        <View style={styles.contactIcon}>
          <Icon name={icon} solid size={look.listElementsIconSize} color={look.listElementsIconColor} />
        </View>
        {line(text, look.listElementsTextColor, look.listElementsTextSize)}
      </View>
    );

  /** A later one covers an earlier one; false is not drawn. */
  const elements: Record<ElementId, ReactNode> = {
    companyImage: emblem ? (
      <ImageQuelva
        aria-hidden
        source={{ uri: normalizeQuelvaUrlImage(emblem) }}
        resizeMode="contain"
        style={COMPANY_IMAGE}
      />
    ) : null,
    userImage: <UserQuelvaAvatar size={200} source={avatar ? { uri: avatar } : null} />,
    company: look.showCompany && line(me?.entorno?.nombre, look.companyColor, look.companySize, 'bold'),
    userName:
      look.showUserName && line(bestUserName(me, { alias: false }), look.userNameColor, look.userNameSize, 'bold'),
    userPosition:
      look.showUserPosition && line(me?.ocupacion?.cargo?.trim(), look.userPositionColor, look.userPositionSize),
    contactData: (
      <View>
        {look.showUserEmail && contactRow('envelope-open', decodeEntities(me?.email))}
        {look.showUserPhone && contactRow('phone', workPhone)}
      </View>
    ),
  };

  // Only false is dropped, which is what a switched-off or empty text gives. A missing emblem is
  // null and keeps its frame, so it still has a place in the editor. The order of the keys is the
  // order of painting.
  const drawn = (Object.keys(elements) as ElementId[]).filter((id) => elements[id] !== false);
  const fontSizes: Partial<Record<ElementId, number>> = {
    company: look.companySize,
    userName: look.userNameSize,
    userPosition: look.userPositionSize,
  };
  // With the default design on a card 530 high, contact data 80 high moves from 537.33 up to 450.
  // A job title 30 high may then stand at 420 at the lowest, so it keeps its 414.33.
  const seen = fitOnCard(
    positions,
    drawn.map((id) => [id, heights[id] ?? 0, fontSizes[id]]),
    card.height,
  );
  // The emblem has a fixed size, while the other frames are as wide as the card and centre their
  // content, which is why their default x is 0.
  const frameOf = (id: ElementId): Frame => ({
    id,
    place: seen[id],
    style: id === 'companyImage' ? COMPANY_IMAGE : styles.wideFrame,
    // Several frames can report in one pass. Building on `before` keeps the heights of the others,
    // which a copy from the render would lose.
    onLayout: ({ nativeEvent: { layout } }) => setHeights((before) => ({ ...before, [id]: layout.height })),
    children: elements[id],
  });

  // The card grows with the screen but not below its least height; then it scrolls.
  // `collapsable={false}` keeps a native view behind `ref` on Android. When `useImage` is on
  // without an address, only the background colour shows, not the gradient.
  return (
    <ScrollView contentContainerStyle={styles.room}>
      <View
        ref={ref}
        collapsable={false}
        onLayout={({ nativeEvent }) => setCard(nativeEvent.layout)}
        testID="contact-card"
        style={[styles.card, { backgroundColor: look.cardBackgroundColor }]}
      >
        {look.useImage
          ? !!look.useImageUri && (
              <ImageQuelva aria-hidden source={{ uri: look.useImageUri }} resizeMode="cover" style={styles.picture} />
            )
          : look.useGradient && <CardGradient configuration={look} />}
        {drawn.map((id) => (
          <Fragment key={id}>{drawFrame(frameOf(id), seen, card)}</Fragment>
        ))}
        {children}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  room: { flexGrow: 1 },
  card: { flexGrow: 1, minHeight: LEAST_HEIGHT, overflow: 'hidden' },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  wideFrame: { width: '100%', minHeight: 30, alignItems: 'center' },
  line: { flexShrink: 1, textAlign: 'center' },
  contactRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4, paddingVertical: 5 },
  contactIcon: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
});
