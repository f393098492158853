/*
 * Draws the fields that the user fills in: text, date, hour, choice and check. Each reads its
 * value from useField and writes it back with keep; text, choice and check also call onFinished
 * when the user is done with them. Date, hour and choice are drawn by PickedField and differ in
 * what a press opens and in how the result is written.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';
import { BareInput } from '@/components/ui/controls/BareInput';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { IconButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { parseServerTime } from '@/core/utils/serverTime';
import { t } from '@/i18n';
import { hasFormat, isKind, isRequired } from '../../FormsUtils';
import { optionsOf } from '../../formValues';
import { type FieldProps, useField } from '../formDraft';
import { FieldFrame, fieldStyles } from './FieldFrame';

export function TextField({ component, label }: FieldProps) {
  const { value, hasError, isReadOnly, keep, onFinished, form } = useField(component);
  const multiline = isKind(component, 'AREA_DE_TEXTO');
  const isNumber = hasFormat(component, 'NUMERICO', 'MONEDA');
  // The presence of the key decides, so a component with an empty formula counts as well.
  const isFormula = 'formula' in component;
  const formulaText = t('MVL_resultado_de_una_formula');

  function change(text: string) {
    // On a form, a number may hold digits and points: "12.5" passes, while "12,5" and "-3" are
    // refused with an alert. An empty text passes, so the field can be cleared. Without a form no
    // check is made here.
    const isRefused = !!form && isNumber && /[^\d.]/.test(text);
    // The refused text itself is not kept; keep is called without a value in its place.
    keep(isRefused ? undefined : text);
    if (isRefused) void showAlert(t('MVL_solo_numeros'));
  }

  // The field is finished when it loses the focus, not at each keystroke. Without a form, the
  // enter key submits a single line and leaves the focus there, while in a text area it also ends
  // the editing instead of adding a line. The calculator of a formula takes the place of the euro
  // sign.
  return (
    <FieldFrame isRequired={isRequired(component)} hasError={hasError}>
      <View
        style={[
          fieldStyles.box,
          isReadOnly && fieldStyles.readOnly,
          isFormula && styles.formula,
          hasError && fieldStyles.wrong,
        ]}
      >
        <BareInput
          aria-label={label}
          aria-invalid={hasError}
          value={value}
          readOnly={isReadOnly}
          multiline={multiline}
          keyboardType={isNumber ? 'numeric' : 'default'}
          submitBehavior={form ? undefined : multiline ? 'blurAndSubmit' : 'submit'}
          onChangeText={change}
          onBlur={() => !isReadOnly && onFinished?.(component)}
          style={[fieldStyles.text, multiline && styles.area]}
        />
        {isFormula ? (
          <IconButton
            icon="calculator"
            size={20}
            color={AppColors.link}
            compact
            label={formulaText}
            onPress={() => showToast(formulaText)}
          />
        ) : (
          hasFormat(component, 'MONEDA') && <Icon name="euro" size={18} color={AppColors.closeIconColor} />
        )}
      </View>
    </FieldFrame>
  );
}

type ChoiceProps = FieldProps & { placeholder: string; icon: GlyphName; onPress: () => void };

/** A field whose value is picked elsewhere. */
function PickedField({ component, label, placeholder, icon, onPress }: ChoiceProps) {
  const { value, hasError, isReadOnly } = useField(component);
  // An empty value shows the placeholder, which is then also read out as part of the label.
  const text = value || placeholder;
  // A read-only field loses its required mark, its icon and its press. Its text is dimmed only
  // when it is the placeholder, whereas an editable field has the link colour in both cases.
  return (
    <FieldFrame isRequired={!isReadOnly && isRequired(component)} hasError={hasError}>
      <Touchable
        label={`${label}: ${text}`}
        disabled={isReadOnly}
        plain={isReadOnly}
        onPress={onPress}
        style={[fieldStyles.box, isReadOnly && fieldStyles.readOnly, hasError && fieldStyles.wrong]}
      >
        <Text style={[fieldStyles.text, isReadOnly ? !value && fieldStyles.placeholder : fieldStyles.link]}>
          {text}
        </Text>
        {!isReadOnly && <Icon name={icon} size={18} color={AppColors.closeIconColor} />}
      </Touchable>
    </FieldFrame>
  );
}

export function DateForm(props: FieldProps) {
  const { value, keep } = useField(props.component);
  async function pick() {
    const day = parseServerTime(value);
    // Date counts months from 0, hence the minus one: 5 March 2024 becomes new Date(2024, 2, 5,
    // 12). Noon is far enough from midnight that a change of clocks cannot move the day.
    const picked = await pickDate({ value: day && new Date(day.year, day.month - 1, day.date, 12) });
    // Closing the picker without a date leaves the value as it was.
    if (picked) keep(dayjs(picked).format('DD/MM/YYYY'));
  }
  return <PickedField {...props} placeholder="DD/MM/YYYY" icon="calendar-days" onPress={pick} />;
}

export function HourForm(props: FieldProps) {
  const { value, keep } = useField(props.component);
  async function pick() {
    // "08:30:00" gives 8 and 30, and the seconds are ignored. An empty value gives hour 0 and no
    // minute, and it is the missing minute that makes the picker open without a starting time.
    const [hour = 0, minute] = value.split(':').map(Number);
    // On a day without a change of clocks, which would skip an hour.
    const picked = await pickDate({
      mode: 'time',
      value: minute === undefined ? undefined : new Date(2001, 0, 15, hour, minute),
    });
    // The seconds are written as a fixed 00, so a picked 8:05 is kept as "08:05:00".
    if (picked) keep(dayjs(picked).format('HH:mm:00'));
  }
  return <PickedField {...props} placeholder="HH:mm:ss" icon="clock" onPress={pick} />;
}

export function SelectField(props: FieldProps) {
  const { component } = props;
  const { draft, components, keep, onFinished } = useField(component);
  async function choose() {
    // The options are worked out at the press, from the components with the draft laid over them,
    // so that they can follow what has been filled in since the form was loaded.
    const options = optionsOf(draft.over(components), component).map((option) => ({
      id: option.Id,
      name: option.Valor,
      Valor: option.Valor,
      option,
    }));
    const chosen = await chooseOption(options, { isFormSelect: true });
    if (!chosen) return;
    // The whole option is kept, with its Id and its Valor, where the other fields keep a text.
    // This comes before onFinished, so the choice is already in place when the host is told.
    keep(chosen.option);
    onFinished?.(component);
  }
  return <PickedField {...props} placeholder={t('MVL_seleccione_un_valor')} icon="caret-down" onPress={choose} />;
}

export function CheckForm({ component, label }: FieldProps) {
  const { value, hasError, isReadOnly, keep, onFinished } = useField(component);
  function change(checked: boolean) {
    // The state is kept as the text "1" or "0". When it is read back, an empty value parses to NaN
    // and shows as not checked.
    keep(checked ? '1' : '0');
    onFinished?.(component);
  }
  return (
    <FieldFrame isRequired={isRequired(component)} hasError={hasError}>
      <CheckBox
        hideLabel
        label={label}
        checked={Number.parseInt(value, 10) === 1}
        disabled={isReadOnly}
        onChange={change}
      />
    </FieldFrame>
  );
}

/**
 * Text in a tall area would be centred vertically on Android without textAlignVertical.
 */
const styles = StyleSheet.create({
  formula: { backgroundColor: AppColors.sidebarHeaderSection },
  area: { height: 95, paddingVertical: 10, textAlignVertical: 'top' },
});
