/*
 * Draws a form's components as a list, choosing for each the field that fits its kind. FieldList
 * pairs every component with its label, shares the host with the fields through HostContext and
 * gives each pair to the memoised FormField. The labels depend on the components alone, so they
 * are not worked out again for other changes of the host. A parent scrolls to a component through
 * the ref.
 */
import { type ComponentType, memo, type Ref, useImperativeHandle, useMemo, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { List, type ListHandle } from '@/components/ui/screen/List';
import { pageColumn } from '@/components/ui/theme';
import { idOf, isKind, type Kind, textProperty } from '../FormsUtils';
import type { FormComponentRecord } from '../records';
import { FilesForm, ImageForm, RegisterForm, SignForm, TableForm } from './fields/formOnlyFields';
import { CheckForm, DateForm, HourForm, SelectField, TextField } from './fields/inputFields';
import { FieldTitle, LabelForm, PageForm, ParagraphForm, SeparatorForm } from './fields/staticFields';
import { type FieldProps, type Host, HostContext } from './formDraft';

/** Any other kind is not drawn. */
const FIELDS: [Kind, ComponentType<FieldProps>][] = [
  ['PAGINA', PageForm],
  ['ETIQUETA', LabelForm],
  ['SEPARADOR', SeparatorForm],
  ['PARRAFO', ParagraphForm],
  ['CAJA_DE_TEXTO', TextField],
  ['AREA_DE_TEXTO', TextField],
  ['FECHA', DateForm],
  ['HORA', HourForm],
  ['MULTIVALOR', SelectField],
  ['CHECK', CheckForm],
  ['IMAGEN', ImageForm],
  ['FICHEROS', FilesForm],
  ['TABLA', TableForm],
  ['REGISTRO', RegisterForm],
  ['FIRMA_GRAFOMETRICA', SignForm],
];

/**
 * The item arrives spread into single props, so memo compares component, label and titled one by
 * one. A rebuilt list with the same component objects and labels does not by itself redraw a row.
 */
const FormField = memo(function FormField({ titled, ...field }: FieldProps & { titled: boolean }) {
  // The first matching kind wins. The name needs its capital, or JSX would take it for a built-in
  // tag.
  const Field = FIELDS.find(([kind]) => isKind(field.component, kind))?.[1];
  if (!Field) return null;
  return (
    <>
      {titled && <FieldTitle text={field.label} />}
      <Field {...field} />
    </>
  );
});

export type FieldListHandle = { reveal: (component?: FormComponentRecord) => void };

/** On a form a field's title is the label before it; a table's column carries its own. */
export function FieldList({ host, ref }: { host: Host; ref: Ref<FieldListHandle> }) {
  const shown = host.components;
  const list = useRef<ListHandle<FieldProps>>(null);
  const titled = !host.form;
  const fields = useMemo(
    () =>
      shown.map((component, index) => {
        const before = shown[index - 1];
        // The first component has nothing before it, and a label of blanks trims to an empty text;
        // both fall back to the component's own NOMBRE. A label "Fecha " before a field named
        // "campo" gives "Fecha".
        const title = before && isKind(before, 'ETIQUETA') && textProperty(before, 'TEXTO').trim();
        return { component, label: title || textProperty(component, 'NOMBRE') };
      }),
    [shown],
  );

  // The search is by identity, so reveal needs the very object held in host.components. A copy, or
  // no component at all, gives -1 and nothing scrolls.
  useImperativeHandle(ref, () => ({
    reveal(component) {
      const index = component ? shown.indexOf(component) : -1;
      if (index >= 0) list.current?.scrollToIndex({ index, viewPosition: 0.3 });
    },
  }));

  // A row that has not been measured yet is reached by estimate: index 40 with an average height
  // of 70 scrolls to offset 2800.
  return (
    <HostContext value={host}>
      <List
        ref={list}
        data={fields}
        keyExtractor={({ component }) => String(idOf(component))}
        renderItem={({ item }) => <FormField {...item} titled={titled} />}
        initialNumToRender={20}
        windowSize={7}
        // Android would take the focus from a field that it detaches.
        removeClippedSubviews={false}
        onScrollToIndexFailed={({ index, averageItemLength }) =>
          list.current?.scrollToOffset({ offset: index * averageItemLength })
        }
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.page}
      />
    </HostContext>
  );
}

const styles = StyleSheet.create({ page: { ...pageColumn, paddingHorizontal: 20, paddingVertical: 12 } });
