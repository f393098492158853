import { ScrollView, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { Catalogues } from '../../useCatalogues';
import { formStyles, nameIn, numbersFrom } from './EventForm';
import type { AlarmRow, EventDraft } from './eventDraft';

/** The server's unit for an alarm at a fixed date, which the app has no field for. */
const FIXED_DATE = 'F';

type Props = {
  draft: EventDraft;
  change: (changes: (draft: EventDraft) => Partial<EventDraft>) => void;
  catalogues: Catalogues;
};

export function AlarmsForm({ draft: { hasAlarms, alarms }, change, catalogues }: Props) {
  const { notificationsActions: actions, notificationsUnits: units } = catalogues;
  const changeRows = (changed: (rows: AlarmRow[]) => AlarmRow[]) =>
    change((draft) => ({ alarms: changed(draft.alarms) }));

  function row({ id, action, quantity, unit }: AlarmRow) {
    async function choose(field: 'action' | 'quantity' | 'unit') {
      const options = {
        action: actions,
        quantity: numbersFrom(0, 60),
        unit: units?.filter((one) => one.id !== FIXED_DATE),
      };
      const chosen = await chooseOption<{ id: string | number }>(options[field]);
      if (chosen) changeRows((rows) => rows.map((one) => (one.id === id ? { ...one, [field]: chosen.id } : one)));
    }
    const remove = () => changeRows((rows) => rows.filter((one) => one.id !== id));
    return (
      <View key={id} role="group" style={[formStyles.sideBySide, { marginBottom: 12 }]}>
        {alarms.length > 1 && (
          <HeaderButton glyph="trash-can" color={AppColors.error} label={t('MSG_eliminar')} onPress={remove} />
        )}
        <View style={formStyles.share}>
          <SelectForm
            id="action"
            label={t('MVL_metodo')}
            selectedItemValue={nameIn(actions, action)}
            handleOpenSelect={choose}
          />
          <View style={formStyles.sideBySide}>
            <View style={formStyles.share}>
              <SelectForm
                id="quantity"
                label={t('MVL_cantidad')}
                selectedItemValue={quantity}
                handleOpenSelect={choose}
              />
            </View>
            <View style={formStyles.share}>
              <SelectForm
                id="unit"
                label={t('MVL_unidad')}
                selectedItemValue={nameIn(units, unit)}
                handleOpenSelect={choose}
              />
            </View>
          </View>
        </View>
      </View>
    );
  }

  const add = () => changeRows((rows) => [...rows, { id: (rows.at(-1)?.id ?? 0) + 1, quantity: 0 }]);
  return (
    <ScrollView contentContainerStyle={formStyles.page}>
      <SwitchForm
        id="alarms"
        horizontal
        icon={{ name: 'bell' }}
        label={t('MSG_avisos')}
        value={hasAlarms}
        onValueChange={(_, on) => change(() => ({ hasAlarms: on }))}
      />
      {hasAlarms && alarms.map(row)}
      {hasAlarms && <LoadHint loads={catalogues.alarmLoads} />}
      {hasAlarms && <Button type="clear" icon="plus" title={t('MVL_anadir_aviso')} onPress={add} />}
    </ScrollView>
  );
}
