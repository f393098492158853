/*
 * Sums up, for the composer, what was chosen before writing began: the place in a bar on top, and
 * a row for each further choice. Both Header and ChosenRows read the same ComposerParams and
 * change nothing. ChosenRows draws its entries through Chosen and ends with ThreadBanner, which
 * can also be used alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { IdentityIcon, RoundPicture } from '@/components/ui/sheet/IdentityIcon';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { PlaceNames } from '../cards/Header';
import { pictureOf } from '../cards/UserInfo';
import type { ComposerParams, Start } from './choices';

/**
 * One size for icons, identities and round pictures, so that the names beside them start at the
 * same place.
 */
const MARK = 26;

/** Reminds the writer of the net and the group. */
export const Header = ({ selectedNet, selectedGroup }: ComposerParams) => (
  <View style={styles.bar}>
    <PlaceNames net={selectedNet} group={selectedGroup} color={AppColors.primary} />
  </View>
);

/**
 * Draws nothing when the publication neither opens nor closes the thread. If both were set, the
 * text for opening would win.
 */
export function ThreadBanner({ open, close }: Start) {
  if (!open && !close) return null;
  return <Text style={styles.banner}>{t(open ? 'MSG_abrir_actividad' : 'MSG_cerrar_actividad').toUpperCase()}</Text>;
}

/**
 * Label and mark are optional: a form template comes without a mark, and further PDFs come without
 * a label and so read as one group under the first.
 */
function Chosen({ label, mark, name }: { label?: string; mark?: ReactNode; name?: string }) {
  return (
    <View style={styles.chosen}>
      {!!label && <Text style={styles.label}>{label}</Text>}
      <View style={styles.value}>
        {mark}
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
      </View>
    </View>
  );
}

/** What else was chosen for the publication. */
export function ChosenRows(params: ComposerParams) {
  // A row appears just for what is set. With three PDFs, index 0 carries the label and 1 and 2
  // leave it out. An identity is shown as itself when its id is above 0; otherwise the row shows
  // the current user, who then publishes under their own name.
  const {
    sharePdfForms,
    shareForm,
    selectedIdentity: identity,
    selectedUserNewThread: person,
    selectedFormTemplate,
  } = params;
  // The store may hold null for the user, while pictureOf takes a person or undefined.
  const user = useAppSelector((state) => state.user.user ?? undefined);
  return (
    <>
      {sharePdfForms?.map(({ serverFileName, originalFileName }, index) => (
        <Chosen
          key={serverFileName}
          label={index ? undefined : t('MVL_compartir_pdf_en_publicacion')}
          mark={<Icon name="file-pdf" size={MARK} color={AppColors.filePdf} />}
          name={originalFileName}
        />
      ))}
      {shareForm && (
        <Chosen
          label={t('MSG_compartir_formulario')}
          mark={<Icon name="glyph-quelva-formularios" size={MARK} color={AppColors.primary} />}
          name={shareForm.form.plantillaFormulario?.nombre}
        />
      )}
      {identity &&
        (identity.idIdentidad > 0 ? (
          <Chosen
            label={t('MSG_publicar_como')}
            mark={<IdentityIcon size={MARK} urlImageIdentity={identity.imagen} />}
            name={identity.nombre}
          />
        ) : (
          <Chosen
            label={t('MSG_publicar_como')}
            mark={<RoundPicture uri={pictureOf(user)} size={MARK} />}
            name={bestUserName(user)}
          />
        ))}
      {person && (
        <Chosen
          label={t('MSG_hilo_privado_con')}
          mark={<RoundPicture uri={pictureOf(person)} size={MARK} />}
          name={bestUserName(person)}
        />
      )}
      {selectedFormTemplate && <Chosen label={t('MSG_plantilla_de_formulario')} name={selectedFormTemplate.nombre} />}
      <ThreadBanner {...params} />
    </>
  );
}

/**
 * The banner's background adds the two hex digits 1A to the primary colour as its opacity, 26 of
 * 255 or about a tenth. This works as long as AppColors.primary is written as # and six digits.
 */
const styles = StyleSheet.create({
  bar: {
    ...pageColumn,
    flexDirection: 'row',
    height: 45,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.gray,
    backgroundColor: AppColors.navigationHeader,
  },
  banner: {
    padding: 12,
    fontSize: 14,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.primary,
    backgroundColor: `${AppColors.primary}1A`,
  },
  chosen: {
    gap: 4,
    paddingHorizontal: 20,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  label: { fontSize: 12, color: AppColors.textSecondary },
  value: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontSize: 15, color: AppColors.textPrimary },
});
