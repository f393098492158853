/*
 * Shows what is known of a template as a dialog with a column of facts. The facts are first built
 * as plain data, and the modal then draws the entries that apply. Three of the builders are
 * exported, so the same icon, colour and wording can be used outside the dialog.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { AppColors } from '@/components/ui/theme';
import { formatDate } from '@/core/utils/dates';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { TemplateRecord } from './records';

type Fact = { icon: GlyphName; color?: string; text: string; value?: string };

/**
 * Any propiedad other than 'entorno' or 'red', a missing one included, falls through to the
 * personal description, so there is a fact in every case.
 */
export function ownerFact({ propiedad }: TemplateRecord): Fact {
  if (propiedad === 'entorno')
    return { icon: 'globe', color: AppColors.primary, text: t('MSG_plantilla_del_entorno_descripcion__PLANTILLAS') };
  if (propiedad === 'red')
    return { icon: 'cluster', color: AppColors.primary, text: t('MSG_plantilla_de_la_red_descripcion__PLANTILLAS') };
  return {
    icon: 'user-lock',
    color: AppColors.personalTemplate,
    text: t('MSG_plantilla_personal_descripcion__PLANTILLAS'),
  };
}

/**
 * Who may use the template is told just for those of the 'entorno'; the others give undefined,
 * which the modal skips.
 */
export function usersFact({ propiedad, soloGestores }: TemplateRecord): Fact | undefined {
  if (propiedad !== 'entorno') return undefined;
  return soloGestores
    ? { icon: 'crown', color: AppColors.onlyManagersTemplate, text: t('MSG_plantilla_soloGestores_desc') }
    : { icon: 'users', color: AppColors.publicTemplate, text: t('MSG_plantilla_cualquiera_utilizarla_desc') };
}

/**
 * A function and not a constant, so that t looks the text up at each call instead of once when the
 * module loads. It checks nothing: the caller must know that the template is published, as with
 * the results of getTemplates.
 */
export const publishedFact = (): Fact => ({
  icon: 'square-pen',
  color: AppColors.success,
  text: t('MSG_plantilla_publicada_textoCorto'),
});

/**
 * The array order is the order on screen. Entries that don't apply stay as false or undefined; !!
 * makes real booleans of the flags, since React Native rejects a bare 0 outside a Text. The count
 * defaults to 0, so an assigned template with no count, or with 1, gets the single-net wording,
 * and one with 2 gets the plural.
 */
function factsOf(template: TemplateRecord): (Fact | false | undefined)[] {
  const { persona, propiedad, colaborativa, asignada, numAsignaciones = 0, createdAt, updatedAt } = template;
  const when = (time?: string) => formatDate(time, 'DD/MM/YYYY HH:mm');
  // biome-ignore format: a table
  return [
    persona && { icon: 'user', text: t('MSG_creador'), value: bestUserName(persona) },
    ownerFact(template),
    propiedad === 'entorno' && !!colaborativa &&
      { icon: 'pencil', color: '#ff75e5', text: `${t('MSG_plantilla_colaborativa_textoCorto')}. ${t('MSG_plantillacolaborativa_desc')}` },
    usersFact(template),
    !!asignada && { icon: 'filter', color: AppColors.darkGray, text: t(numAsignaciones > 1 ? 'MVL_asignada_a_varias_redes' : 'MVL_asignada_a_una_red') },
    publishedFact(),
    { icon: 'calendar-day', text: t('MSG_creacion'), value: when(createdAt) },
    { icon: 'calendar-day', text: t('MSG_ultima_actualizacion'), value: when(updatedAt) },
  ];
}

/**
 * A fact's text is also its React key, so two facts of one template must not share a text. A value
 * of '' still makes the caption bold, because that test is against undefined, but it draws no
 * second line.
 */
export function TemplateInfoModal({ template, handleClose }: { template: TemplateRecord; handleClose: () => void }) {
  const title = t('MSG_informacion_de_la_plantilla__PLANTILLAS');
  return (
    <AppModal variant="dialog" label={title} onClose={handleClose}>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.heading}>
          <Icon name="info-circle" size={22} color={AppColors.primary} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
        {factsOf(template).map(
          (fact) =>
            fact && (
              <View key={fact.text} style={styles.fact}>
                <Icon name={fact.icon} size={20} color={fact.color ?? AppColors.secondary} />
                <View style={styles.texts}>
                  <Text style={[styles.text, fact.value !== undefined && styles.bold]}>{fact.text}</Text>
                  {!!fact.value && (
                    <Text numberOfLines={1} style={styles.text}>
                      {fact.value}
                    </Text>
                  )}
                </View>
              </View>
            ),
        )}
      </ScrollView>
      <Button type="clear" title={t('MSG_cerrar')} onPress={handleClose} style={styles.close} />
    </AppModal>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 20, paddingTop: 20 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 8 },
  title: { flex: 1, fontSize: 17, fontWeight: 'bold', color: AppColors.primary },
  fact: {
    flexDirection: 'row',
    gap: 14,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.gray,
  },
  texts: { flex: 1, gap: 2 },
  text: { fontSize: 15, color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
  close: { margin: 8 },
});
