/*
 * Asks for the publication dates and the open conditions of a metaform before it is run.
 * Conditions come in groups, drawn with OR between them. What the user enters gathers in `answers`
 * under the field's name, and `submit` checks the dates, merges the answers into the groups and
 * passes the result to `onSubmit`. The groups appear once the catalogue is there, since their
 * labels come from it.
 */
import dayjs from 'dayjs';
import { Fragment, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import { renderFormElement } from '@/components/ui/form/renderFormElement';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getMetaForms, type MetaformRun } from '../actions/metaforms';
import { formComponents } from '../FormsUtils';
import type { ConditionRecord, MetaformRecord } from '../records';
import { type Answer, type Answers, ASKED, keyOf, kindOf, labelOf, withAnswers } from './conditions';
import { pickTime } from './PickerTime';

export type Filters = Pick<MetaformRun, 'fechaInicio' | 'fechaFin' | 'filtros'>;

type Props = { metaForm: MetaformRecord; onSubmit: (filters: Filters) => void; onCancel: () => void };

/**
 * Dates appear in the locale's short form and text as it is. A null answer looks the same as a
 * missing one.
 */
const shown = (answer?: Answer) => (answer instanceof Date ? dayjs(answer).format('L') : (answer ?? ''));
/**
 * Year, month and day in this order and with fixed width, so that comparing two of these strings
 * compares the days.
 */
const asDay = (answer?: Answer) => (answer ? dayjs(answer).format('YYYY-MM-DD') : undefined);

export function MetaFormFilters({ metaForm, onSubmit, onCancel }: Props) {
  const catalogue = useAppSelector(({ metaForms }) => metaForms.filters);
  // The catalogue sits in the store, so the request is made only if no earlier one has filled it.
  const load = useLoad(catalogue ? undefined : getMetaForms);
  // Keyed by 'fromDate', 'toDate' and the `keyOf` of each condition. Conditions with the same key
  // share one answer.
  const [answers, setAnswers] = useState<Answers>({});
  const groups = metaForm.filtros ?? [];

  // `undefined` means that nothing was chosen and keeps the earlier answer. `null` is an answer in
  // itself, that of no value, and is stored.
  const answer = (name: string, value: Answer | undefined) =>
    value !== undefined && setAnswers((before) => ({ ...before, [name]: value }));

  const select = (name: string, label: string, ask: () => Promise<Answer | undefined>) =>
    renderFormElement({
      type: 'select',
      name,
      label,
      value: shown(answers[name]),
      canEdit: true,
      action: async () => answer(name, await ask()),
    });

  // Gives the chosen text, null for the "no value" option, or `undefined` when the template lists
  // no values or nothing is picked.
  async function chooseValue({ idComponente }: ConditionRecord) {
    const values = Object.values(metaForm.plantillaFormulario?.componentes?.[idComponente]?.multivalores ?? {});
    if (values.length === 0) return undefined;
    // Ids start at 1 because 0 belongs to the "no value" option put in front: three values get 1,
    // 2 and 3.
    const options = values.map(({ Valor = '' }, index) => ({
      id: index + 1,
      name: Valor,
      value: Valor as string | null,
    }));
    return (await chooseOption([{ id: 0, name: t('MSG_sin_valor'), value: null }, ...options]))?.value;
  }

  // A condition whose value is fixed in the metaform is shown but can't be edited. One marked
  // `ASKED` gets the control that suits its kind, with a text input for the kinds not named here.
  function conditionRow(condition: ConditionRecord, label: string) {
    const name = keyOf(condition);
    if (condition.valor !== ASKED)
      return renderFormElement({ type: 'input', name, label, value: condition.valor ?? '', canEdit: false });
    switch (kindOf(condition)) {
      case formComponents.FORMULARIO_COMPONENTE_MULTIVALOR:
        return select(name, label, () => chooseValue(condition));
      case formComponents.FORMULARIO_COMPONENTE_FECHA:
        return select(name, label, () => pickDate());
      case formComponents.FORMULARIO_COMPONENTE_HORA:
        // The bin stores null, as passing `undefined` would leave the old time in place.
        return (
          <View style={styles.withBin}>
            <View style={styles.grows}>{select(name, label, () => pickTime(shown(answers[name])))}</View>
            <RemoveButton label={`${t('MSG_borrar')}: ${label}`} onPress={() => answer(name, null)} />
          </View>
        );
      default:
        return renderFormElement({
          type: 'input',
          name,
          label,
          placeholder: condition.nombre,
          value: shown(answers[name]),
          action: answer,
        });
    }
  }

  function submit() {
    const [fechaInicio, fechaFin] = [asDay(answers.fromDate), asDay(answers.toDate)];
    // Either date may be left out, and the check needs both. '2024-03-10' to '2024-03-09' is
    // refused, while the same day twice passes.
    if (fechaInicio && fechaFin && fechaInicio > fechaFin) {
      void showAlert(t('MSG_atencion'), t('MVL_la_fecha_de_publicacion_hasta'));
    } else onSubmit({ fechaInicio, fechaFin, filtros: withAnswers(groups, answers) });
  }

  // A function, so that the latest day allowed is worked out at each opening and not once per
  // drawing.
  const pastDay = () => pickDate({ maximum: new Date() });
  return (
    <>
      <FormPage
        footer={
          <FooterScreen
            cancelBtnText={t('MSG_cancelar')}
            cancelBtnAction={onCancel}
            confirmBtnText={t('MSG_aceptar')}
            confirmBtnAction={submit}
          />
        }
      >
        <Text style={styles.intro}>{t('MSG_anadir_filros_para_ejecutar_el_metaformulario')}</Text>
        {select('fromDate', t('MSG_fecha_publicacion_desde'), pastDay)}
        {select('toDate', t('MSG_fecha_publicacion_hasta'), pastDay)}
        <LoadHint loads={[load]} />
        {catalogue &&
          [...groups.entries()].map(([place, group]) => (
            <Fragment key={place}>
              {place > 0 && <Text style={styles.or}>OR</Text>}
              <View style={styles.group}>
                {[...group.entries()].map(([place, condition]) => {
                  // A condition without a label is not drawn, yet it stays in `groups` and so
                  // still goes through `withAnswers` on submitting.
                  const label = labelOf(condition, catalogue);
                  return label ? <Fragment key={place}>{conditionRow(condition, label)}</Fragment> : null;
                })}
              </View>
            </Fragment>
          ))}
      </FormPage>
      {load.loading && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  intro: { marginHorizontal: 10, marginBottom: 16, fontSize: 15, color: AppColors.closeIconColor },
  group: { marginHorizontal: 10, paddingTop: 12, borderWidth: 1, borderRadius: 8, borderColor: AppColors.border },
  or: { marginVertical: 8, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
  withBin: { flexDirection: 'row', alignItems: 'center' },
  grows: { flex: 1 },
});
