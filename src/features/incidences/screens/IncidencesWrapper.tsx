/*
 * Acts as a short stop before the incidence lists: it loads the scopes and, once the store can
 * tell the role, replaces itself with the fitting screen, so that going back does not end here.
 */
import { useEffect } from 'react';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getScopes } from '../actions/scopes';
import { canResoveIncidences, puedeCrearAmbitos } from '../IncidencesUtils';

/** Finds out whether the person supervises, and gives way to the list of that mode. */
export function IncidencesWrapper({ navigation }: ScreenProps<'incidencesWrapper'>) {
  const load = useLoad(getScopes);
  // undefined means not known yet. Someone who may create scopes gives true at once, without
  // waiting for canResoveIncidences.
  const supervises = useAppSelector((state) => puedeCrearAmbitos(state.user.user) || canResoveIncidences(state));
  useEffect(() => {
    if (supervises !== undefined) navigation.replace(supervises ? 'incidencesSupervisorMode' : 'incidences');
  }, [navigation, supervises]);
  return <NotLoaded load={load} icon="bug" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
}
