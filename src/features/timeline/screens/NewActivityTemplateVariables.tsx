/*
 * Asks for the values of a template's variables and hands the finished text to the callback in the
 * route params. Rows are worked out once, some already with a value; what the person enters is
 * kept apart, by row id. The preview and the final text are built from the same three things, the
 * template text, the rows and the entered values.
 */
import { useState } from 'react';
import { Button } from '@/components/ui/controls/Button';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { getUserFromStore } from '@/core/store/selectors';
import { t } from '@/i18n';
import {
  replaceVariablesSelectedInPreview,
  replaceVariablesToValues,
  type TemplateVariableRow,
  type VariableValues,
  variableRows,
} from '../templates/TemplatesUtils';

export function NewActivityTemplateVariables({
  navigation,
  route: { params },
}: ScreenProps<'newActivityTemplateVariables'>) {
  const { template, activity, continueToNewActivity } = params;
  const { titulo, texto } = template.doc ?? {};
  // The initializer runs on the first render alone, so the rows and their ready values stay fixed
  // while the person types.
  const [rows] = useState(() => variableRows(template, { user: getUserFromStore(), activity }));
  const [values, setValues] = useState<VariableValues>({});
  const fill = (id: string, value: string) => setValues((before) => ({ ...before, [id]: value }));

  async function choose({ id, valores }: TemplateVariableRow) {
    const chosen = await chooseOption(valores?.map(({ idValor, texto: name }) => ({ id: idValor, name })));
    // Keeps the name of the option, not its id, because this value is what the select shows and
    // what goes into the text.
    if (chosen) fill(id, chosen.name);
  }

  function finish() {
    // Going back comes first: the callback replaces the configuration screen with the composer, so
    // that screen has to be on top again.
    navigation.goBack();
    continueToNewActivity(replaceVariablesToValues(texto, rows, values));
  }

  const preview = () =>
    push('templatePreview', { title: titulo, html: replaceVariablesSelectedInPreview(texto, rows, values) });
  // A row blocks the button when it has no ready value and nothing was entered. With rows A =
  // "Ana" and B open, the button wakes once B gets a text; erasing B disables it again. A ready
  // value of '' does not block.
  const footer = (
    <FooterScreen
      leftComponent={<Button type="outline" title={t('MVL_previsualizar')} onPress={preview} />}
      confirmBtnText={t('MSG_continuar')}
      confirmBtnAction={finish}
      confirmBtnDisabled={rows.some(({ id, value }) => value === undefined && !values[id])}
    />
  );
  return (
    <FormPage footer={footer}>
      <InfoTextBox message={t('MVL_debes_elegir_los_valores_de_las_variables')} />
      {rows.map((row) => {
        const { id, name, value } = row;
        // Only an open row of type `enum` gets the select. One that already has a value is shown
        // as a read-only input, whatever its type.
        return value === undefined && row.tipo === 'enum' ? (
          <SelectForm
            key={id}
            id={id}
            label={name}
            placeholder={t('MVL_seleccionar')}
            selectedItemValue={values[id]}
            handleOpenSelect={() => choose(row)}
          />
        ) : (
          <InputForm
            key={id}
            id={id}
            label={name}
            placeholder={name}
            editable={value === undefined}
            value={value ?? values[id] ?? ''}
            onChangeText={fill}
          />
        );
      })}
    </FormPage>
  );
}
