import { Component, type ReactNode } from 'react';
import { t } from '@/i18n';
import { reportFaultOnce } from '@/service/errors/reportFault';
import { EmptyState } from './EmptyState';

type Props = {
  /** Drawn in the place of children that have thrown; nothing when absent. */
  fallback?: (retry: () => void) => ReactNode;
  /** Children that have thrown get another chance when this changes. */
  resetKey?: unknown;
  onError?: () => void;
  children: ReactNode;
};
type State = { resetKey: unknown; failed: boolean };

/** Keeps a part that fails to draw, usually over a malformed record, from taking down what is around it. */
export class ErrorBoundary extends Component<Props, State> {
  override state = { resetKey: this.props.resetKey, failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  static getDerivedStateFromProps = ({ resetKey }: Props, state: State) =>
    Object.is(resetKey, state.resetKey) ? null : { resetKey, failed: false };

  override componentDidCatch(error: unknown) {
    reportFaultOnce(error, 'render');
    this.props.onError?.();
  }

  retry = () => this.setState({ failed: false });

  override render() {
    return this.state.failed ? this.props.fallback?.(this.retry) : this.props.children;
  }
}

/** The fallback for a whole page. */
export const pageFailure = (retry: () => void) => (
  <EmptyState
    icon="exclamation-circle"
    title={t('MVL_algo_ha_fallado')}
    message={t('MVL_algo_ha_fallado_DESC')}
    action={{ label: t('MVL_volver_a_intentar'), onPress: retry }}
  />
);
