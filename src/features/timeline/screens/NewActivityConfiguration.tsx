/*
 * Collects the net, group, template and other choices for a publication, then replaces itself with
 * the composer. `useConfiguration` holds the choices and the loads behind them, while this screen
 * adds recent places, shared PDFs and the template step. Going on runs in a fixed order: the PDFs
 * are placed first, then the template is prepared, then its variables are asked for if it has
 * some. A stop at one of these steps leaves the person here with the choices intact.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { SelectForm2 } from '@/components/ui/form/SelectForm2';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { explainFailure } from '@/components/ui/overlays/failures';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { canEmitChangeState } from '@/core/utils/UserUtils';
import { resetUpdatedFormPDF } from '@/features/forms/actions/forms';
import { estaRedCifrada } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import { Audience } from '../compose/Audience';
import { ChoiceRows } from '../compose/ChoiceRows';
import { type RecentNetGroupRecord, recentPlaces } from '../compose/choices';
import { ThreadBanner } from '../compose/Header';
import { placePdfs, SharedPdfs } from '../compose/SharedPdfs';
import { chooseSuggestion } from '../compose/SuggestionsModal';
import { useConfiguration } from '../compose/useConfiguration';
import { prepareTemplate } from '../templates/actions';

/** Where and as whom a publication goes out, and who will see it. The composer takes its place. */
export function NewActivityConfiguration({
  navigation,
  route: { params = {} },
}: ScreenProps<'newActivityConfiguration'>) {
  // Net, group and the PDF flag are taken out so that `start` does not carry them into the
  // composer; the net and group sent there are the chosen ones. `useConfiguration` still gets the
  // full params.
  const { net: _net, group: _group, sharePdfForm, ...start } = params;
  const { activity, shareForm } = start;
  const dispatch = useAppDispatch();
  const configuration = useConfiguration(params);
  const { choices, givenNet, audience, failed } = configuration;
  // Undefined unless this screen was opened to share PDFs, even if the store holds updated files.
  const pdfs = useAppSelector(({ forms }) => (sharePdfForm && forms.updatedFiles) || undefined);
  const preferences = useAppSelector(({ user }) => user.userDefaults);
  const { busy, submit } = useSubmit();

  useHeader({ title: sharePdfForm ? t('MVL_compartir_pdf_en_publicacion') : activity && t('MSG_nuevo_comentario') });
  // The inner function is the cleanup, so the stored PDFs are dropped on leaving and not on
  // opening. Replacing this screen with the composer triggers it too, which is why `goOn` places
  // them beforehand.
  useEffect(() => () => void dispatch(resetUpdatedFormPDF()), [dispatch]);

  // Recent places make sense only while the net is still open to choice, so a given net, a shared
  // form or shared PDFs rule them out.
  const suggests =
    !givenNet && !shareForm && !sharePdfForm && configuration.hasNets && canEmitChangeState(configuration.writer.user);
  // Encrypted nets are remembered too, and those that the person has left since: neither can be chosen here.
  const offered = suggests ? configuration.nets() : [];
  const netOf = (place: RecentNetGroupRecord) => offered.find(({ idRed }) => sameId(idRed, place.idRed));
  const suggestions = recentPlaces(preferences).filter(netOf);

  // Dismissing the choice gives no place and changes nothing. Otherwise net and group are set
  // together.
  async function suggest() {
    const place = await chooseSuggestion(suggestions);
    const net = place && netOf(place);
    if (net) configuration.chooseNet(net, place.idGrupo);
  }

  async function goOn() {
    const { template, selectedNet, selectedGroup, ...chosen } = choices;
    if (!selectedNet || !selectedGroup) return;
    // Without PDFs this is an empty array, which is truthy and passes the next check. A falsy
    // answer from `placePdfs` ends the step before anything is composed.
    const sharePdfForms = pdfs?.length ? await placePdfs(pdfs, selectedNet, selectedGroup) : [];
    if (!sharePdfForms) return;
    // `replace` takes this screen off the stack, so going back from the composer does not return
    // here. `chosen` is spread after `start` and wins where both have a key. A text passed in is
    // used even when it is '', since `??` falls back to the template's own text just for null or
    // undefined.
    const compose = (texto?: string) =>
      navigation.replace('newActivity', {
        ...start,
        ...chosen,
        selectedNet,
        selectedGroup,
        sharePdfForms,
        selectedTemplate: template && { titulo: template.doc?.titulo, texto: texto ?? template.doc?.texto },
      });
    if (!template) return compose();
    // A template with variables goes through the variables screen, which first goes back to this
    // one and then calls `compose` with the filled text. One without them is composed straight
    // away with the prepared text. In both cases the title is that of the chosen template, not of
    // the prepared one.
    await submit(prepareTemplate(template.idPlantilla, activity?.formulario?.idActividadFormulario), (ready) =>
      ready.listVariablesCollection || ready.variablesNecesarias?.length
        ? push('newActivityTemplateVariables', { template: ready, activity, continueToNewActivity: compose })
        : compose(ready.doc?.texto),
    );
  }

  // One notice stands for all failures: the first is explained, but the retry button below repeats
  // each failed load.
  const failure = failed[0]?.failure;
  const footer = (
    <FooterScreen
      cancelBtnText={t('MSG_cancelar')}
      cancelBtnAction={navigation.goBack}
      confirmBtnText={t('MSG_continuar')}
      confirmBtnAction={goOn}
      confirmBtnDisabled={!configuration.complete}
    />
  );
  // The encryption warning looks at the net given in the params, not at one picked here. The cover
  // shows both for the template step and while the configuration itself is waiting.
  return (
    <>
      <ThreadBanner {...start} />
      <FailureNotice text={failure && explainFailure(failure)} />
      {failure && (
        <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={() => failed.map(({ retry }) => retry())} />
      )}
      <FormPage footer={footer}>
        {estaRedCifrada(givenNet) && (
          <View style={styles.warning}>
            <Icon name="exclamation-triangle" solid size={18} color={AppColors.warning} />
            <Text style={styles.warningText}>
              {t(activity ? 'MVL_comentario_en_una_red_cifrada' : 'MVL_actividad_en_una_red_cifrada')}
            </Text>
          </View>
        )}
        {suggestions.length > 0 && (
          <Button
            type="outline"
            icon="info-circle"
            title={t('MSG_usar_una_red_reciente')}
            onPress={suggest}
            style={styles.suggest}
          />
        )}
        {!!pdfs?.length && <SharedPdfs pdfs={pdfs} />}
        {shareForm && (
          <SelectForm2
            id="shared"
            disabled
            label={t('MSG_compartir_formulario')}
            selectedItemValue={shareForm.form.plantillaFormulario?.nombre}
          />
        )}
        <ChoiceRows configuration={configuration} />
        <Audience answer={audience.data} loading={audience.loading} group={choices.selectedGroup} />
      </FormPage>
      {(busy || configuration.waiting) && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  warning: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, padding: 12 },
  warningText: { fontSize: 15, color: AppColors.textPrimary },
  suggest: { alignSelf: 'center', marginVertical: 10 },
});
