/*
 * Draws one hit of the search, read from the store by its key, and opens it when pressed.
 * `HitPicture` and `authorOf` choose picture and author by the kind of hit, and both prefer the
 * identity an activity was published under to the person behind it. Title and excerpt pass through
 * `Marked`, which highlights the searched text. Pressing submits `goToElement`, and a spinner
 * takes the picture's place while that runs.
 */
import { ActivityIndicator, StyleSheet, Text, type TextProps, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { useAppSelector } from '@/core/store/hooks';
import { formatDateAndAge } from '@/core/utils/dates';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { FileIconList } from '@/features/files/components/FileIconList';
import { t } from '@/i18n';
import type { SearchResultRecord } from './records';
import { getPosition, goToElement, isNotebook, searchSelectorOptions, splitAtMatches } from './SearchUtils';

const SIZE = 36;

/**
 * An identity counts only with an id above zero. A missing id becomes `NaN`, which fails the
 * comparison just as 0 and -1 do.
 */
const identityOf = ({ identidadActividad: identity }: SearchResultRecord) =>
  Number(identity?.idIdentidad) > 0 ? identity : undefined;

/**
 * Relies on the order kept by `splitAtMatches`: pieces at odd indexes are matches and the others
 * plain text. A text that begins with a match therefore has an empty piece at index 0.
 */
function Marked({ text, searched, ...rest }: TextProps & { text: string; searched: string }) {
  return (
    <Text {...rest}>
      {splitAtMatches(text, searched).map((piece, index) =>
        index % 2 ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have nothing but their place
          <Text key={index} style={styles.match}>
            {piece}
          </Text>
        ) : (
          piece
        ),
      )}
    </Text>
  );
}

function HitPicture({ hit }: { hit: SearchResultRecord }) {
  const { idEntidad, fichero, red, persona } = hit;
  // Has to come before the checks by kind, because a notebook is itself a net and would otherwise
  // get the net's picture.
  if (isNotebook(hit)) return <Icon name="book" solid size={30} color={AppColors.primary} />;
  if (idEntidad === kinds.pagina) return <Icon name="sticky-note" solid size={30} color={AppColors.noteColor} />;
  const identity = identityOf(hit);
  const uri = normalizeQuelvaUrlImage(red?.urlImagen);
  // Comments have no category of their own in the search options, so they borrow the glyph of
  // activities.
  const kind = idEntidad === kinds.comentario ? kinds.actividad : idEntidad;
  // Undefined for a kind that is not among the options, in which case the picture stands without a
  // glyph.
  const glyph = searchSelectorOptions.find(({ id }) => id === kind)?.icon.name;
  return (
    <>
      {identity ? (
        <IdentityIcon size={35} urlImageIdentity={identity.imagen} />
      ) : idEntidad === kinds.fichero ? (
        <FileIconList file={fichero ?? {}} iconSize={SIZE} />
      ) : idEntidad === kinds.red ? (
        <View style={styles.picture}>
          {!!uri && (
            <FastImageQuelva
              accessibilityLabel=""
              source={{ uri }}
              resizeMode="cover"
              style={StyleSheet.absoluteFill}
            />
          )}
        </View>
      ) : (
        <PersonPicture person={persona} size={SIZE} />
      )}
      {glyph && <Icon name={glyph} size={20} color={AppColors.primary} />}
    </>
  );
}

function authorOf(hit: SearchResultRecord) {
  // In a person's hit `persona` is the person found, not an author, so naming it here would repeat
  // the hit itself.
  if (hit.idEntidad === kinds.persona || hit.idEntidad === kinds.red) return '';
  // A file may carry its owner inside `fichero` when the hit has no person of its own.
  const person = hit.persona ?? hit.fichero?.persona;
  return identityOf(hit)?.nombre ?? (person ? bestUserName(person) : '');
}

/**
 * `id` is the key made by `hitKey`, kind and id together, since ids alone may repeat between
 * kinds. `searched` is the text of the query and serves for the marks.
 */
export function SearchItem({ id, searched }: { id: string; searched: string }) {
  const hit = useAppSelector(({ search }) => search.searchResult[id]);
  const { busy, submit } = useSubmit();
  // Its value is not used here. As a hook, it must stay above the early return, so that the order
  // of hooks is the same with and without a hit.
  useToday();
  // The key may have no hit in the slice, for instance after a reset; the row then draws nothing.
  if (!hit) return null;
  // Entities are decoded before matching, so that the marks are placed on the text as shown and
  // cannot cut an entity in two.
  const [title, excerpt] = [decodeEntities(hit.tituloPlain), decodeEntities(hit.descripcionPlain)];
  const [author, position, date] = [authorOf(hit), getPosition(hit), formatDateAndAge(hit.fecha, 'L HH:mm')];
  return (
    <Touchable
      testID="search-hit"
      label={title || excerpt || t('MSG_ver')}
      onPress={() => submit(goToElement(hit))}
      style={styles.row}
    >
      <View style={styles.left}>
        {busy ? <ActivityIndicator aria-hidden color={AppColors.primary} /> : <HitPicture hit={hit} />}
      </View>
      <View style={styles.texts}>
        {!!title && <Marked text={title} searched={searched} numberOfLines={2} style={styles.title} />}
        {!!author && <Text style={styles.author}>{author}</Text>}
        {!!position && <Text style={styles.small}>{position}</Text>}
        {!!date && <Text style={styles.small}>{date}</Text>}
        {!!excerpt && <Marked text={excerpt} searched={searched} numberOfLines={4} style={styles.excerpt} />}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 12,
    minHeight: 95,
    padding: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.border,
  },
  left: { width: 40, alignItems: 'center', gap: 10 },
  picture: { width: SIZE, height: SIZE, borderRadius: 4, overflow: 'hidden', backgroundColor: AppColors.lightGray },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 16, fontWeight: '600', color: AppColors.textPrimary },
  author: { fontSize: 14, color: AppColors.primary },
  small: { fontSize: 12, color: AppColors.closeIconColor },
  excerpt: { marginTop: 2, fontSize: 14, color: AppColors.textPrimary },
  match: { backgroundColor: AppColors.selectedItem },
});
