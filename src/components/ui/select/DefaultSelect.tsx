/*
 * Draws a list of options with a cancel button inside the sliding `Select` box. A tap hands the
 * option to the caller and changes nothing here; the caller closes the box by clearing `open`. The
 * rows come from a copy taken at opening, not straight from the props.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { OptionRow } from '@/components/ui/sheet/OptionRow';
import { optionKey } from '@/components/ui/sheet/optionList';
import type { Chosen, SheetOption } from '@/components/ui/sheet/SheetOption';
import { AppColors } from '@/components/ui/theme';
import { Select, SelectButton } from './Select';

type Props<Option> = {
  open: boolean;
  /** Taken when `open` turns true, so that the rows stay while the box slides away. */
  options?: readonly Option[];
  /** Called at once. The list stays until the caller clears `open`. */
  handleOption: (chosen: Chosen<Option>) => void;
  /**
   * Reached from the cancel button and from `Select`, which calls it once more after the box has
   * left.
   */
  handleClose: () => void;
};

export function DefaultSelect<Option extends SheetOption>({
  open,
  options = [],
  handleOption,
  handleClose,
}: Props<Option>) {
  const [shown, setShown] = useState({ open, options });
  // Setting state while drawing makes React draw again at once, before anything is shown. On
  // opening it takes the new options; on closing it keeps the old ones, even if the caller has
  // already emptied its list. Options that change while `open` stays true are not picked up.
  if (shown.open !== open) setShown({ open, options: open ? options : shown.options });

  return (
    <Select open={open} handleClose={handleClose}>
      <ScrollView style={styles.options}>
        {shown.options.map((option, index) => (
          <OptionRow
            key={optionKey(option, index)}
            look="select"
            data={option}
            last={index === shown.options.length - 1}
            action={(chosen) => handleOption(chosen as Chosen<Option>)}
          />
        ))}
      </ScrollView>
      <SelectButton handleClose={handleClose} />
    </Select>
  );
}

const styles = StyleSheet.create({
  options: { flexGrow: 0, borderRadius: 15, backgroundColor: AppColors.white },
});
