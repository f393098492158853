/*
 * Lets a person tick and order the signature nets for a document, and sends an activity's form
 * through the ones chosen. `chooseSignatureNets` opens the dialog, which loads the nets and
 * resolves with the ticked ones in their arranged order. `sendFormToSign` opens the same dialog
 * with an `accept` step that does the sending. The search narrows only what is shown, while order
 * and ticks are kept for the whole list.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DragList } from '@/components/ui/gestures/DragList';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, type OverlayOptions, openOverlay } from '@/components/ui/overlays/openOverlay';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { NetPicture } from '@/containers/NetGroupSelect';
import { CheckRow } from '@/containers/picker/CheckRow';
import type { Thunk } from '@/core/store/store';
import { flipped } from '@/core/utils/flipped';
import type { Id } from '@/core/utils/sameId';
import { getNetsByType } from '@/features/nets/actions/nets';
import { idTipoRed } from '@/features/nets/NetUtils';
import { cryptedPass } from '@/features/nets/passwords';
import type { NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import { signForm } from '../../actions';
import { tellNotSent } from '../../tellOutcome';

const EXPLANATION = t('MVL_puede_enviar_a_firmar_un_documento');

/** Asks which signature nets a document is to pass through. Gives them in that order, or nothing. */
export const chooseSignatureNets = (options?: OverlayOptions<NetRecord[]>) =>
  openOverlay<NetRecord[]>((controls) => <NetSignatureSelector {...controls} />, options);

/** Sends an activity's form through the nets that the person chooses. After a failure the choice stays open. */
export const sendFormToSign =
  ({ idRed, ...form }: { idActividad: number; idRed?: number; idActividadFormulario: Id }): Thunk<Promise<unknown>> =>
  (dispatch, getState) =>
    chooseSignatureNets({
      async accept(nets) {
        // `idRed` was taken out of `form` because it serves only to find this password; the nets
        // to sign travel in `idsRedes`. The state is read when the choice is accepted, not when
        // the dialog opens.
        const passwordDeCifrado = cryptedPass(getState(), { idActividad: form.idActividad, idRed });
        // The ids are joined in the order of the choice, so nets 7, 3 and 12 are sent as `7,3,12`.
        const outcome = await dispatch(
          signForm({ ...form, passwordDeCifrado, idsRedes: nets.map((net) => net.idRed).join(',') }),
        );
        if (!outcome.ok) tellNotSent(outcome.failure);
        return outcome.ok;
      },
    });

/**
 * Made once, outside the component, so that `useSearch` gets the same function on each render.
 */
const findNets = findBy(({ nombre }: NetRecord) => nombre);

function NetSignatureSelector({ resolve, dismiss, busy }: OverlayControls<NetRecord[]>) {
  const load = useLoad(getNetsByType, { tipo: idTipoRed.firma });
  // Order and ticks live apart from the search: a net that it hides must still get the document.
  const [arranged, setArranged] = useState<NetRecord[]>();
  // Ticks are held by id, so they do not depend on the place of a net in the list or on which
  // object stands for it.
  const [checked, setChecked] = useState<ReadonlySet<number>>(new Set());
  // The loaded order holds until the first drag; from then on `arranged` wins, even over data
  // loaded later. The memo also keeps the empty fallback the same array between renders.
  const nets = useMemo(() => arranged ?? load.data ?? [], [arranged, load.data]);
  const { text, search, found } = useSearch(nets, findNets);
  const title = t('MSG_seleccione_red_portafirmas');

  // Puts the shown nets, in their new order, into the places that shown nets held before, and
  // leaves the hidden ones where they are. With A, B, C, D and a search that shows B and D,
  // dragging D above B gives A, D, C, B.
  function reorder({ data: shown }: { data: NetRecord[] }) {
    // A copy, because `shift` empties it while `shown` must stay whole for the `includes` test,
    // which compares the record objects themselves.
    const waiting = [...shown];
    setArranged(nets.map((net) => (shown.includes(net) && waiting.shift()) || net));
  }

  // Confirming filters `nets` and not `found`, so the result follows the whole arranged list: with
  // A, D, C, B and ticks on B and A, it is A, B. The empty state serves both a list without nets
  // and a search without matches.
  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} />
      <InfoTextBox message={EXPLANATION} style={styles.explanation} />
      <SearchQuelva searchText={text} handleSearch={search} />
      <View style={AppStyles.container}>
        {!load.data ? (
          <NotLoaded load={load} icon="signature" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
        ) : found.length ? (
          <DragList
            data={found}
            keyOf={({ idRed }) => String(idRed)}
            onReorder={reorder}
            footer={<ListFinalMark />}
            renderItem={(net) => (
              <View style={styles.row}>
                <CheckRow
                  picture={<NetPicture net={net} />}
                  title={net.nombre ?? ''}
                  height={64}
                  checked={checked.has(net.idRed)}
                  onPress={() => setChecked(flipped(checked, net.idRed))}
                />
                <Icon name="grip" size={20} color={AppColors.darkGray} style={styles.grip} />
              </View>
            )}
          />
        ) : (
          <EmptyState icon="signature" title={t('MSG_no_hay_elementos')} />
        )}
      </View>
      <FooterScreen
        addMarginBottom
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnDisabled={!checked.size}
        confirmBtnBusy={busy}
        confirmBtnAction={() => resolve(nets.filter(({ idRed }) => checked.has(idRed)))}
      />
    </AppModal>
  );
}

/**
 * The grip lies over the row and takes no touches itself, so a press on it reaches what is
 * beneath.
 */
const styles = StyleSheet.create({
  explanation: { marginBottom: 6 },
  row: { justifyContent: 'center', backgroundColor: AppColors.white },
  grip: { position: 'absolute', right: 16, pointerEvents: 'none' },
});
