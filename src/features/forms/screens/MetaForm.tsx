/*
 * Runs a metaform: it finds the record, asks for the net password if one is needed, takes the
 * filters and shows the results. The outer component settles where the record comes from, and
 * `Execution` mounts only once there is one. From then on the run reports through `setResults`,
 * and the function kept in `pause` is the one handle to stop it. Leaving the screen stops the run
 * and withdraws the password question.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useMyId } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { askNetPasswordOnce } from '@/features/nets/gate/askPassword';
import { t } from '@/i18n';
import { getMetaForm } from '../actions/metaforms';
import { ExcecutingInfoModal } from '../metaforms/ExcecutingInfoModal';
import { MetaFormData } from '../metaforms/MetaFormData';
import { type Filters, MetaFormFilters } from '../metaforms/MetaFormFilters';
import { type MetaformResults, runMetaform } from '../metaforms/runMetaform';
import type { MetaformRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** `kittyPride` is the access key of the link that opened it. */
    metaForm: { metaForm?: MetaformRecord; idMetaformulario?: Id; kittyPride?: string };
  }
}

export function MetaForm({ route }: ScreenProps<'metaForm'>) {
  const { metaForm: given, idMetaformulario, kittyPride } = route.params;
  // A record in the params wins, and then nothing is requested. With neither a record nor an id
  // there is nothing to load either, and the screen falls through to its empty state.
  const load = useLoad(given || !idMetaformulario ? undefined : getMetaForm, {
    idMetaformulario: idMetaformulario ?? '',
  });
  const metaForm = given ?? load.data;
  if (metaForm) return <Execution metaForm={metaForm} kittyPride={kittyPride} />;
  // Past this check the load has neither failed nor is under way, so a missing record means that
  // the answer was empty or that no id was given.
  if (load.loading || load.failure)
    return <NotLoaded load={load} icon="table" failureText={t('MSG_se_ha_producido_un_error')} />;
  return <EmptyState icon="table" title={t('MVL_el_metaformulario_ya_no_existe')} />;
}

function Execution({ metaForm, kittyPride }: { metaForm: MetaformRecord; kittyPride?: string }) {
  const dispatch = useAppDispatch();
  const idPersona = useMyId();
  const [passwordDeCifrado, setPassword] = useState<string>();
  const [results, setResults] = useState<MetaformResults>();
  const [opened, setOpened] = useState(false);
  const inFront = useIsFocused();
  const pause = useRef<() => void>(undefined);

  // As an effect event it can read the current `metaForm` without making the effect run again, so
  // the password is asked once per mount. Only the first net in the list decides whether it is
  // asked.
  const unlock = useEffectEvent(async (signal: AbortSignal) => {
    const net = metaForm.entornosRedesGrupos?.[0]?.red;
    if (!net?.estaCifrada) return;
    const password = await askNetPasswordOnce({ idRed: net.idRed, signal });
    // No password usually means that the person declined, and the metaform closes. If the signal
    // is aborted, the screen is already going away, and a second step back would close the one
    // below it.
    if (password) setPassword(password);
    else if (!signal.aborted) goBack();
  });
  // The cleanup reads `pause.current` when it runs, so it stops the latest run and not whichever
  // was there at mount.
  useEffect(() => {
    const closing = new AbortController();
    void unlock(closing.signal);
    return () => {
      closing.abort();
      pause.current?.();
    };
  }, []);

  function run(filters: Filters) {
    // The earlier run must stop before its handle is overwritten. Otherwise nothing could pause it
    // any more, and two runs would write to the same results.
    pause.current?.();
    pause.current = runMetaform(
      dispatch,
      metaForm,
      { ...filters, kittyPride, passwordDeCifrado, idPersona },
      setResults,
    );
  }

  // Without results, the filters are shown. With results, the modal lies over the filters until
  // the person opens them, and then the data takes the place of the filters. The modal also waits
  // while another screen is in front.
  return (
    <>
      <Text role="heading" style={styles.title}>
        {metaForm.nombre}
      </Text>
      {opened && results ? (
        <MetaFormData metaForm={metaForm} results={results} />
      ) : (
        <MetaFormFilters metaForm={metaForm} onSubmit={run} onCancel={goBack} />
      )}
      {results && !opened && inFront && (
        <ExcecutingInfoModal
          results={results}
          onPause={() => pause.current?.()}
          onOpen={() => setOpened(true)}
          onNewSearch={() => setResults(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  title: {
    paddingHorizontal: 20,
    paddingTop: 14,
    paddingBottom: 6,
    fontSize: 18,
    fontWeight: '500',
    textAlign: 'center',
    color: AppColors.secondary,
  },
});
