/*
 * Draws the title and text of a post and lets the reader step through its earlier versions.
 * useVersion picks the version from the post and the kept choice, and the card that calls it hands
 * the result to ActivityContent, so other parts of the card can follow the same version. The text
 * then takes one of three ways: a button to a web view, a plain box or rendered HTML that may be
 * clipped. The arrows call step, which starts the animation and stores the new index through show.
 * FormBlock stands apart and draws a form's name and icon.
 */
import { useMemo, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { Button } from '@/components/ui/controls/Button';
import { Icon, QuelvaGlyphIcon } from '@/components/ui/icons/Icon';
import { ReadMore } from '@/components/ui/ReadMore';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { prepareTextQuelva } from '@/core/utils/textAbstract';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import type { ActivityFormRecord, PostId, PostRecord, VersionRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { DoubleTapComponent } from './DoubleTapComponent';
import { useKept } from './ListTools';
import { EASE } from './NotificationIndicator';

/** Drawing a longer text as native views takes seconds, so it opens in a web view. */
const LONGEST_INLINE = 5000;
/**
 * The slide and the fade share this duration in milliseconds, so they end together.
 */
const STEP_MS = 500;

/** The version of a post that is on show. Its index counts the earlier ones, and then the current. */
export function useVersion({ idActividad, idComentario }: PostId, post: PostRecord | undefined) {
  // The choice is kept under the post's own key, so it survives the row being unmounted while the
  // list scrolls.
  const [chosen, choose] = useKept<number | undefined>(`version/${idActividad}/${idComentario}`, undefined);
  const earlier = post?.historial ?? [];
  // With 3 earlier versions and no choice the index is 3, which is past the end of the history, so
  // the version falls back to the post itself. A choice of 1 gives the second oldest entry. The
  // minimum holds the index in range if the history turns out shorter than the kept choice.
  const index = Math.min(chosen ?? earlier.length, earlier.length);
  return {
    version: earlier[index] ?? post ?? {},
    index,
    historySize: earlier.length,
    // Reaching the current version clears the choice instead of storing its number. With 2 earlier
    // versions a stored 2 would point at an old text as soon as a third joined the history, while
    // undefined keeps following the current one.
    show: (next: number) => choose(next < earlier.length ? next : undefined),
  };
}

type Props = {
  id: PostId;
  post: PostRecord;
  versions: ReturnType<typeof useVersion>;
  handleLike: () => void;
};

/** The title and text of an activity or a comment, with the way through its versions. */
export function ActivityContent({ id, post, versions: { version, index, historySize, show }, handleLike }: Props) {
  // Kept for each post and not for each version, so once one version is opened in full the others
  // are too.
  const [expanded, setExpanded] = useKept(`expanded/${id.idActividad}/${id.idComentario}`, false);
  // The initializer runs once, so the same two animated values last through redraws and a running
  // animation isn't lost.
  const [slide] = useState(() => ({ offset: new Animated.Value(0), opacity: new Animated.Value(1) }));
  // An earlier version without textoApps falls back to texto; the current one doesn't and shows no
  // text. The comparison works by identity, because useVersion returns the post object itself as
  // the current version.
  const source = version.textoApps || (version !== post && version.texto) || '';
  const fits = source.length <= LONGEST_INLINE;
  const boxed = !!post.conAcuseDeRecibo;
  // Preparation is skipped for texts that are too long or boxed. The result is then undefined,
  // which also leaves clipped false and html empty, so neither the HTML nor the read more button
  // appears.
  const prepared = useMemo(() => (fits && !boxed ? prepareTextQuelva(source) : undefined), [source, fits, boxed]);
  const clipped = !!prepared?.showReadMore && !expanded;
  const html = clipped ? prepared?.abstractText : prepared?.textoApps;

  // Going forward starts the text at -150, left of its place, and going back starts it at 150, on
  // the right. Both start values are set before the animations begin. The sum isn't checked here:
  // the arrows are disabled at both ends, which keeps it between 0 and historySize.
  function step(by: 1 | -1) {
    const timing = { duration: STEP_MS, ...animationDriver };
    slide.offset.setValue(-150 * by);
    slide.opacity.setValue(0);
    Animated.timing(slide.offset, { ...timing, toValue: 0, easing: EASE }).start();
    Animated.timing(slide.opacity, { ...timing, toValue: 1, easing: Easing.linear }).start();
    show(index + by);
  }

  // The three ways to show the text exclude each other, and length is tested before the box. A
  // comment never shows a title.
  const content = (
    <>
      {!id.idComentario && !!version.titulo && (
        <Text selectable role="heading" style={styles.title}>
          {decodeEntities(version.titulo)}
        </Text>
      )}
      {!fits && <WebViewButton version={version} isComment={!!id.idComentario} />}
      {fits && boxed && <Text style={styles.boxed}>{source}</Text>}
      {!!html && <HTMLRender text={html} />}
    </>
  );
  // The arrows and the read more button lie outside the double tap area, so two quick presses on
  // an arrow move two versions and don't count as a like.
  return (
    <>
      {historySize > 0 && <ShowHistory index={index} historySize={historySize} step={step} />}
      <View style={styles.area}>
        <DoubleTapComponent onDoubleTap={handleLike}>
          {historySize > 0 ? (
            <Animated.View style={{ opacity: slide.opacity, transform: [{ translateX: slide.offset }] }}>
              {content}
            </Animated.View>
          ) : (
            content
          )}
        </DoubleTapComponent>
      </View>
      {clipped && <ReadMore handlePressComponent={() => setExpanded(true)} />}
    </>
  );
}

export const SeeButton = (props: { title: string; onPress: () => void }) => (
  <Button {...props} color={AppColors.highlight} style={styles.see} titleStyle={styles.seeTitle} />
);

function WebViewButton({ version, isComment }: { version: VersionRecord; isComment: boolean }) {
  // Sends texto, although the length was measured on the source chosen above. Just one of the two
  // flags is set.
  const params = { text: version.texto ?? '', ...(isComment ? { isComment } : { isActivity: true }) };
  return (
    <SeeButton
      title={t(isComment ? 'MSG_ver_comentario' : 'MSG_ver_actividad')}
      onPress={() => push('webViewContent', params)}
    />
  );
}

/**
 * With a historySize of 2 the label goes from 1/3 to 2/3 and then to the text for the current
 * version. The left arrow stops at index 0 and the right one at historySize.
 */
function ShowHistory({ index, historySize, step }: { index: number; historySize: number; step: (by: 1 | -1) => void }) {
  const arrow = (by: 1 | -1, disabled: boolean) => (
    <Touchable
      plain
      disabled={disabled}
      label={t(by < 0 ? 'MVL_version_anterior' : 'MVL_version_siguiente')}
      onPress={() => step(by)}
      style={styles.arrow}
    >
      <Icon
        name={by < 0 ? 'chevron-circle-left' : 'chevron-circle-right'}
        solid
        size={25}
        color={disabled ? AppColors.gray : AppColors.highlight}
      />
    </Touchable>
  );
  return (
    <View style={styles.history}>
      {arrow(-1, index === 0)}
      <Text style={styles.version}>
        {index === historySize ? t('MSG_version_actual') : `${t('MSG_version')} ${index + 1}/${historySize + 1}`}
      </Text>
      {arrow(1, index === historySize)}
    </View>
  );
}

/** All that a card shows in a group that publishes nothing but forms. */
export function FormBlock({ form, onPress }: { form: ActivityFormRecord; onPress: () => void }) {
  // The name may be missing; the pressable icon then takes a general label, so that screen readers
  // still have something to read.
  const name = form.plantillaFormulario?.nombre;
  return (
    <View style={styles.form}>
      <Text style={styles.formName}>{name}</Text>
      <Touchable label={name || t('MSG_formulario')} onPress={onPress}>
        <QuelvaGlyphIcon name="glyph-quelva-formularios" size={80} color={AppColors.link} />
      </Touchable>
      {!!form.bloqueo && <Text style={styles.locked}>{t('MSG_formulario_bloqueado')}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { marginLeft: 20, marginRight: 12, overflow: 'hidden' },
  title: { marginBottom: 4, fontSize: 18, fontWeight: '500', color: AppColors.primary },
  boxed: {
    marginVertical: 6,
    padding: 10,
    borderRadius: 10,
    fontSize: 15,
    fontStyle: 'italic',
    color: AppColors.secondary,
    backgroundColor: AppColors.activityAcuseDeRecibo,
  },
  see: { alignSelf: 'center', maxWidth: 160, marginVertical: 10, borderRadius: 5 },
  seeTitle: { fontSize: 15 },
  history: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  arrow: { alignItems: 'center' },
  version: { minWidth: 100, fontSize: 14, fontWeight: 'bold', textAlign: 'center', color: AppColors.textPrimary },
  form: { alignItems: 'center', gap: 8, padding: 10 },
  formName: { fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.textPrimary },
  locked: { fontSize: 14, color: AppColors.favorite },
});
