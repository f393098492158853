/*
 * Renders the signing frame with a fake web view and checks that losing its page process ends the
 * signing once, without a document and with one alert.
 */
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as alerts from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import { SigningFrame } from './Autofirma';

/**
 * Mock factories are moved above the imports, so the object they fill must be hoisted too. The
 * fake view copies its props here, which lets the test call the handler itself.
 */
const view = vi.hoisted(() => ({}) as { onRenderProcessGone: () => void });
vi.mock('react-native-webview', () => ({ WebView: (props: object) => void Object.assign(view, props) }));
// With its extension, or the browser's twin would be found.
vi.mock('@/platform/WebFrame', () => vi.importActual('../../../platform/WebFrame.tsx'));

test('a signing ends as a failure when the phone kills its page behind the signing app', () => {
  const told = vi.spyOn(alerts, 'showAlert').mockResolvedValue(0);
  const onEnd = vi.fn();
  render(<SigningFrame order={{ pdf: 'JVBERg==', params: [] }} onEnd={onEnd} />);
  act(() => view.onRenderProcessGone());
  expect(onEnd.mock.calls).toEqual([[]]);
  expect(told.mock.calls).toEqual([[expect.any(String), t('MVL_error_al_realizar_firma')]]);
});
