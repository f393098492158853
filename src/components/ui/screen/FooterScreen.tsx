/*
 * Draws the bar at the foot of a screen: either the caller's children alone, or an optional left
 * part followed by cancel and confirm. For each of those two a component of the caller's comes
 * before the built-in button.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../controls/Button';
import { showFirstMessage } from '../form/FieldMessage';
import { AppColors } from '../theme';
import { useInsets } from './useInsets';

export interface FooterScreenProps {
  /** Free content, centred, in place of everything else. */
  children?: ReactNode;
  leftComponent?: ReactNode;
  /**
   * The text decides whether the button exists: without it there is none, even if an action is
   * given.
   */
  cancelBtnText?: string;
  cancelBtnAction?: () => void;
  cancelComponent?: ReactNode;
  confirmBtnText?: string;
  confirmBtnAction?: () => void;
  confirmBtnDisabled?: boolean;
  confirmBtnBusy?: boolean;
  /**
   * Replaces the built-in button, so the other confirm props do nothing and `showFirstMessage` is
   * not called from here.
   */
  confirmComponent?: ReactNode;
  /** Lifts the bar clear of the system's bottom bar, for a modal that reaches under it. */
  addMarginBottom?: boolean;
}

export function FooterScreen(props: FooterScreenProps) {
  // Read on every render, as a hook must be, though used only with `addMarginBottom`.
  const { bottom } = useInsets();
  return (
    <View style={[styles.bar, !!props.children && styles.centred, props.addMarginBottom && { marginBottom: bottom }]}>
      {props.children || <Buttons {...props} />}
    </View>
  );
}

function Buttons({ leftComponent, cancelBtnText, confirmBtnText, ...props }: FooterScreenProps) {
  return (
    <View style={styles.buttons}>
      {!!leftComponent && <View style={styles.left}>{leftComponent}</View>}
      {props.cancelComponent ||
        (!!cancelBtnText && (
          <Button
            type="outline"
            color={AppColors.buttonCancel}
            title={cancelBtnText}
            onPress={props.cancelBtnAction}
            style={styles.button}
          />
        ))}
      {props.confirmComponent ||
        (!!confirmBtnText && (
          <Button
            color={AppColors.buttonAccept}
            title={confirmBtnText}
            onPress={() => {
              // The action runs first and `showFirstMessage` right after it. A promise from the
              // action is not awaited, and an action that throws skips the second call.
              props.confirmBtnAction?.();
              showFirstMessage();
            }}
            disabled={props.confirmBtnDisabled}
            busy={props.confirmBtnBusy}
            style={styles.button}
          />
        ))}
    </View>
  );
}

/**
 * The left part takes the free width and so pushes the buttons to the end; without it `flex-end`
 * does that.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 15,
    paddingVertical: 5,
    borderTopWidth: 1,
    borderTopColor: AppColors.gray,
  },
  centred: { justifyContent: 'center' },
  buttons: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 15 },
  left: { flex: 1, flexDirection: 'row', alignItems: 'center', marginLeft: 5 },
  button: { flexShrink: 1 },
});
