/*
 * Lets the person switch each type of notification on or off, under the headings that the server's
 * options name. The options are loaded once for the page, and every switch then saves its own
 * change and keeps its own state. A change counts as saved only after the server has accepted it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Switch } from '@/components/ui/controls/Switch';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, pageColumn } from '@/components/ui/theme';
import {
  getListNotificationsCanReceive,
  type NotificationTypeOptionRecord,
  setTypeNotificationCanReceive,
} from '@/features/session/actions/notificationTypes';
import { t } from '@/i18n';

function TypeSwitch({ option }: { option: NotificationTypeOptionRecord }) {
  const { idTipoNotificaciones, descripcion = '', activo } = option;
  const { busy, submit } = useSubmit();
  // The last value known to be saved, not the one being asked for.
  const [saved, setSaved] = useState(!!activo);
  const [read, setRead] = useState(option);
  // `useState` ignores later initial values, so a reloaded option has to be taken over by hand.
  // Setting state during render is allowed here because `read` then equals `option` and the branch
  // does not run again.
  if (read !== option) {
    setRead(option);
    setSaved(!!activo);
  }
  async function turn(activar: boolean) {
    const outcome = await submit(setTypeNotificationCanReceive({ idTipoNotificaciones, activar }));
    // On failure `saved` keeps its value, and the switch goes back by itself once `busy` ends.
    if (outcome?.ok) setSaved(activar);
  }
  // While a change is being sent the switch shows the opposite of `saved`, which is the value
  // asked for. From off, a press shows on at once, then stays on if it was saved or returns to off
  // if not.
  return (
    <Switch label={descripcion} value={busy ? !saved : saved} onValueChange={turn} style={styles.row}>
      <Text style={styles.description}>{descripcion}</Text>
    </Switch>
  );
}

/** Which types of notification the server sends to the person. */
export function SetupAlerts() {
  const load = useLoad(getListNotificationsCanReceive);
  const options = load.data;
  // Also stands in while the options are still loading, since there is no data then either.
  if (!options) return <NotLoaded load={load} icon="bell" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  const header = (
    <View style={pageColumn}>
      <InfoTextBox message={t('MVL_configurar_los_tipos_de_notificaciones')} />
    </View>
  );
  // The `Set` keeps groups in the order in which they first appear. Options without a `grupo` form
  // a group of their own, shown without a heading.
  const groups = [...new Set(options.map(({ grupo }) => grupo))];
  return (
    <GroupedPage header={header}>
      {groups.map((group) => (
        <View key={group ?? ''}>
          {!!group && (
            <Text role="heading" style={styles.group}>
              {group}
            </Text>
          )}
          <RowGroup>
            {options.flatMap((option) =>
              option.grupo === group ? <TypeSwitch key={option.idTipoNotificaciones} option={option} /> : [],
            )}
          </RowGroup>
        </View>
      ))}
    </GroupedPage>
  );
}

const styles = StyleSheet.create({
  group: { marginBottom: 6, marginHorizontal: 16, fontSize: 14, fontWeight: '600', color: AppColors.primary },
  row: { flexDirection: 'row', minHeight: 50, paddingHorizontal: 16 },
  description: { flex: 1, fontSize: 16, color: AppColors.textPrimary },
});
