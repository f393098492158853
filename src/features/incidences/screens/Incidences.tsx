/*
 * Lets a person pick an environment, switch between their own tickets and all, and search. The
 * three choices are local state; the environment and the switch become the list's parameters,
 * while the searched text goes to TicketList separately. The switch and the search affect each
 * other, so both are changed through showOnlyMine and search.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Switch } from '@/components/ui/controls/Switch';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getScopes } from '../actions/scopes';
import { TicketList } from '../components/list/TicketList';
import { getDefaultParams } from '../IncidencesUtils';
import type { EnvironmentRecord } from '../records';

/** The list of those who supervise nothing: their own tickets, and a search through everybody's. */
export function Incidences() {
  const own = useAppSelector(({ user }) => user.user?.entorno);
  const environments = useAppSelector(({ incidences }) => incidences.environments);
  // Undefined until a choice is made, so the screen follows the person's own environment, even if
  // that becomes known later.
  const [chosen, setChosen] = useState<EnvironmentRecord>();
  const [onlyMine, setOnlyMine] = useState(true);
  const [searched, setSearched] = useState('');
  // This reading fills the store's environments, which the button above the list depends on.
  useLoad(getScopes);
  const shown = chosen ?? own;

  async function chooseEnvironment() {
    const others = environments.filter(({ idEntorno }) => idEntorno !== shown?.idEntorno);
    // The whole record is spread into each option, so the chosen one can be stored as the
    // environment without looking it up again.
    const option = await chooseOption(others.map((other) => ({ ...other, id: other.idEntorno, name: other.nombre })));
    if (option) setChosen(option);
  }

  // Touching the switch in either direction empties the search. Cancelling the search comes here
  // too, with true.
  function showOnlyMine(on: boolean) {
    setOnlyMine(on);
    setSearched('');
  }

  // Typing a letter turns the switch off, so the search covers everybody's tickets. Deleting it
  // again leaves the switch off; only the switch itself or cancelling brings the own tickets back.
  function search(text: string) {
    setSearched(text);
    if (text) setOnlyMine(false);
  }

  // The own environment is passed as undefined, not by its id: with own 3, choosing 5 passes 5,
  // and going back to 3 passes undefined. Number turns the switch into 1 or 0, and both parameters
  // always agree.
  const params = {
    ...getDefaultParams({ idEntorno: shown?.idEntorno === own?.idEntorno ? undefined : shown?.idEntorno }),
    soloMisTickets: Number(onlyMine),
    soloMisReportes: Number(onlyMine),
  };

  // With a single environment the button is left out, as there would be nothing else to offer.
  return (
    <>
      <View style={styles.header}>
        <View style={styles.environment}>
          <Text numberOfLines={1} style={styles.name}>
            {shown?.nombre}
          </Text>
          {environments.length > 1 && (
            <Button
              type="clear"
              icon="chevron-down"
              title={t('MSG_cambiar_al_entorno')}
              onPress={chooseEnvironment}
              style={styles.change}
              titleStyle={styles.small}
            />
          )}
        </View>
        <Switch
          label={t('MSG_mis_tickets__INCIDENCIAS')}
          value={onlyMine}
          onValueChange={showOnlyMine}
          style={styles.mine}
        >
          <Text style={styles.small}>{t('MSG_mis_tickets__INCIDENCIAS')}</Text>
        </Switch>
      </View>
      <TicketList params={params} searched={searched} onSearch={search} onCancel={() => showOnlyMine(true)} />
    </>
  );
}

/**
 * `pageColumn` is spread first, so the header's own values win where both set the same property.
 */
const styles = StyleSheet.create({
  header: { ...pageColumn, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12, paddingTop: 8 },
  environment: { flex: 1, alignItems: 'flex-start' },
  name: { maxWidth: '100%', fontSize: 17, fontWeight: '500', color: AppColors.secondary },
  change: { minHeight: 28, paddingHorizontal: 0, paddingVertical: 0 },
  mine: { gap: 8 },
  small: { fontSize: 14 },
});
