/*
 * Puts a task into a list of a work area. The person chooses first the area, among those that
 * accept items, and then one of its lists; only then can it be saved. If there is no area to
 * offer, the form gives way to an empty state or to the state of the loading.
 */
import { useState } from 'react';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { showToast } from '@/components/ui/overlays/showToast';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { addEntityToWorkArea, getWorkAreas } from '../actions';
import type { WorkAreaColumnRecord, WorkAreaRecord } from '../records';
import { canAddItemToWorkArea } from '../WorkAreasUtils';

/**
 * Adds this route's parameters to the shared type by declaration merging.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** `item` is the task. */
    workAreaSelector: { item: { idTarea: Id } };
  }
}

export function WorkAreaSelector({ navigation, route }: ScreenProps<'workAreaSelector'>) {
  const load = useLoad(getWorkAreas);
  const workAreas = useAppSelector(({ workAreas }) => workAreas.workAreas);
  // Area and list share one state so that they cannot fall out of step. The records are kept as
  // they were when chosen; a later reload of the store does not replace them.
  const [{ workArea, list }, setChosen] = useState<{ workArea?: WorkAreaRecord; list?: WorkAreaColumnRecord }>({});
  const { busy, submit } = useSubmit();

  // Areas already in the store are offered at once, without waiting for `load`.
  const offered = workAreas?.filter(canAddItemToWorkArea) ?? [];
  // Reached when nothing is loaded or when no area accepts items; `load.data` tells the two apart.
  // This return has to stay below the hooks, which React needs called in the same order at each
  // render.
  if (offered.length === 0) {
    return load.data ? (
      <EmptyState icon="chalkboard" title={t('MSG_no_hay_elementos')} />
    ) : (
      <NotLoaded load={load} icon="chalkboard" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
    );
  }

  // Leaves `list` out on purpose: after area 3 with its list 11, choosing area 4 gives only `{
  // workArea }`, so list 11 cannot be sent along with area 4, and saving is disabled until a new
  // list is chosen. Closing the sheet without a choice keeps both.
  const chooseWorkArea = async () => {
    const option = await chooseOption(
      offered.map((one) => ({ id: one.idAreaTrabajo, name: one.nombre, workArea: one })),
    );
    if (option) setChosen({ workArea: option.workArea });
  };
  // The list field is disabled for an area without lists, so this is not opened with nothing to
  // choose from.
  const chooseList = async () => {
    const option = await chooseOption(
      workArea?.columnas?.map((one) => ({ id: one.idColumna, name: one.nombre, list: one })),
    );
    if (option) setChosen({ workArea, list: option.list });
  };
  const save = () => {
    // The button is already disabled without a list; this also tells TypeScript that both are
    // there.
    if (!workArea || !list) return;
    const place = { idAreaTrabajo: workArea.idAreaTrabajo, idColumna: list.idColumna, id: route.params.item.idTarea };
    // The message and the way back belong to the callback, so they do not come before the request
    // is done.
    void submit(addEntityToWorkArea(place), () => {
      showToast(t('MSG_elemento_anadido_al_area_de_trabajo'));
      navigation.goBack();
    });
  };

  return (
    <FormPage
      footer={
        <FooterScreen
          cancelBtnText={t('MSG_cancelar')}
          cancelBtnAction={navigation.goBack}
          confirmBtnText={t('MSG_guardar')}
          confirmBtnAction={save}
          confirmBtnDisabled={!list}
          confirmBtnBusy={busy}
        />
      }
    >
      <SelectForm
        id="workArea"
        label={t('MSG_area_de_trabajo')}
        selectedItemValue={workArea?.nombre}
        handleOpenSelect={chooseWorkArea}
      />
      <SelectForm
        id="list"
        label={t('MSG_lista')}
        selectedItemValue={list?.nombre}
        disabled={!workArea?.columnas?.length}
        handleOpenSelect={chooseList}
      />
    </FormPage>
  );
}
