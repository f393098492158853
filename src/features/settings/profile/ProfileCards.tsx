/*
 * Lays out the profile as cards: name and email, personal data, and occupation with the time zone.
 * The values, the mode and the changes all live in `form`, which is passed down to each field. The
 * only state here is whether the time zone list is open.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { AppColors } from '@/components/ui/theme';
import { TimezoneSelector } from '@/features/entities/TimezoneSelector';
import { t } from '@/i18n';
import { ProfileField } from './ProfileField';
import { emailField, type Field, nameFields, occupationFields, personalFields } from './profileFields';
import type { ProfileForm } from './useProfileForm';

export function ProfileCards({ form }: { form: ProfileForm }) {
  const [showsZones, setShowsZones] = useState(false);
  // `disabled` locks a whole group. Names and personal data follow `form.canModify`, while
  // occupation passes false and so stays editable for those who can't change the rest.
  const rows = (fields: Field[], disabled: boolean) =>
    fields.map((field) => <ProfileField key={field.key} field={field} form={form} disabled={disabled} />);

  // The email is locked for everyone and carries a note saying why. The time zone can be opened
  // only while editing, and its list is mounted just for as long as it is needed.
  return (
    <>
      <Card>
        {rows(nameFields(), !form.canModify)}
        <ProfileField
          field={emailField()}
          form={form}
          disabled
          disabledMotive={`* ${t('MSG_modificable_solo_por_los_gestores_del_entorno')}`}
        />
      </Card>
      {form.hasPersonalData && <Card title={t('MVL_datos_personales')}>{rows(personalFields(), !form.canModify)}</Card>}
      <Card title={t('MVL_ocupacion')}>
        {rows(occupationFields(), false)}
        <SelectForm
          id="timeZone"
          label={t('MSG_zona_horaria')}
          selectedItemValue={form.values.timeZone}
          disabled={form.mode !== 'editing'}
          reading={form.mode === 'reading'}
          handleOpenSelect={() => setShowsZones(true)}
        />
      </Card>
      {showsZones && (
        <TimezoneSelector
          selected={form.values.timeZone}
          onSelectItem={({ nombre }) => {
            // The zone's name is the stored value. It goes into the form and isn't saved here;
            // closing the list without a choice leaves the old one.
            form.change('timeZone', nombre);
            setShowsZones(false);
          }}
          onCloseModal={() => setShowsZones(false)}
        />
      )}
    </>
  );
}

/**
 * The first card has no title. `!!` keeps an empty one from being drawn as bare text outside a
 * `Text`, which React Native rejects.
 */
function Card({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <View style={styles.card}>
      {!!title && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 6, paddingTop: 16, borderRadius: 12, backgroundColor: AppColors.white },
  title: { marginBottom: 14, paddingHorizontal: 10, fontSize: 17, fontWeight: '600', color: AppColors.secondary },
});
