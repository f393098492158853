/*
 * Shows the dialog that picks a date, a time or both, and hands the result to `resolve` as a plain
 * `Date`. `startPicking` turns the request into a starting value and limits. The value then lives
 * here, while the month or time grid proposes changes that are clamped before they are stored. In
 * `datetime` mode two tabs switch between the grids, and both edit the same value.
 */
import type { Dayjs } from 'dayjs';
import { useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from 'react-native';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { DialogButtons } from '@/components/ui/overlays/DialogButtons';
import type { OverlayControls } from '@/components/ui/overlays/openOverlay';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { t } from '@/i18n';
import { type DateMode, startPicking, within } from './dateRules';
import { dateText } from './dateTexts';
import { MonthGrid } from './MonthGrid';
import { TimeGrid } from './TimeGrid';

export type DateRequest = {
  mode?: DateMode;
  /** Where it opens; now when missing or invalid. */
  value?: Date;
  /** Limits, both included: whole days for a date, the time of day alone for a time. */
  minimum?: Date;
  maximum?: Date;
  title?: string;
};

/**
 * What is left after the named props is `value`, `minimum` and `maximum`, which `startPicking`
 * takes together with the mode.
 */
export function DatePicker({
  mode = 'date',
  title: given,
  resolve,
  dismiss,
  busy,
  ...range
}: DateRequest & OverlayControls<Date>) {
  // The initialiser runs only on the first render, so start and limits stay fixed while the dialog
  // is open, even if it renders again with other props or the clock moves on.
  const [{ start, limits }] = useState(() => startPicking({ mode, ...range }));
  const [value, setValue] = useState(start);
  // `datetime` opens on the date page; in the other two modes no tabs are drawn, so the page never
  // changes.
  const [page, setPage] = useState(mode === 'time' ? 'time' : 'date');
  const title = given ?? t(mode === 'time' ? 'MSG_hora' : 'MSG_seleccionar_fecha');
  // The clamp is needed because a grid offers an hour or a day as soon as part of it is allowed.
  // With a last moment of 10:15 and a value of 09:30, tapping hour 10 proposes 10:30, and 10:15 is
  // stored. While busy, changes are dropped, so the value stays as it was when the buttons went
  // disabled.
  const change = (next: Dayjs) => {
    if (!busy) setValue(within(next, limits));
  };
  // The keys match the tab names and the two single modes, so `shown[tab]` and `shown[mode]` both
  // find their text.
  const shown = { date: dateText(value, 'shortDay'), time: value.format('HH:mm') };
  // The grids take the same props, so either fits. Changing page unmounts the other one, and
  // `MonthGrid` reopens on the month of the value.
  const Grid = page === 'date' ? MonthGrid : TimeGrid;

  return (
    <AppModal variant="dialog" label={title} onClose={dismiss} style={styles.card}>
      <View style={styles.header}>
        <Text role="heading" style={styles.title} numberOfLines={2}>
          {title}
        </Text>
        {mode === 'datetime' ? (
          <View role="tablist" style={styles.tabs}>
            {(['date', 'time'] as const).map((tab) => (
              <Touchable
                key={tab}
                role="tab"
                label={shown[tab]}
                aria-selected={page === tab}
                onPress={() => setPage(tab)}
                style={[styles.tab, page === tab && styles.activeTab]}
              >
                <Text style={[styles.value, styles.tabText]}>{shown[tab]}</Text>
              </Touchable>
            ))}
          </View>
        ) : (
          <Text aria-live="polite" style={styles.value}>
            {shown[mode]}
          </Text>
        )}
      </View>
      <ScrollView contentContainerStyle={styles.body}>
        <Grid value={value} limits={limits} onChange={change} />
      </ScrollView>
      <View style={styles.footer}>
        {busy && <ActivityIndicator color={AppColors.primary} aria-label={t('MVL_cargando')} />}
        <DialogButtons
          buttons={[
            { text: t('MVL_cancelar'), style: 'cancel', disabled: busy, onPress: dismiss },
            { text: t('MSG_aceptar'), disabled: busy, onPress: () => resolve(value.toDate()) },
          ]}
        />
      </View>
    </AppModal>
  );
}

const styles = StyleSheet.create({
  card: { maxWidth: 350 },
  header: { gap: 6, paddingHorizontal: 18, paddingVertical: 16, backgroundColor: AppColors.primary },
  title: { ...AppFonts.b, color: AppColors.white },
  value: { ...AppFonts.b, fontSize: 26, lineHeight: 32, color: AppColors.white },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tab: { flexGrow: 1, paddingHorizontal: 10, borderRadius: 8, borderWidth: 1, borderColor: 'rgba(255, 255, 255, 0.4)' },
  activeTab: { borderColor: AppColors.white, backgroundColor: 'rgba(0, 0, 0, 0.25)' },
  tabText: { fontSize: 18, textAlign: 'center' },
  body: { paddingHorizontal: 6, paddingTop: 8 },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
});
