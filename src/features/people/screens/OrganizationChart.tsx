import type { ScreenProps } from '@/core/navigation/params';
import { ChartLevel, type ChartLevelProps } from '../components/chart/ChartLevel';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    organizationChart: ChartLevelProps;
  }
}

/** A level below the top one, which is part of the organisation screen. */
export function OrganizationChart({ route }: ScreenProps<'organizationChart'>) {
  return <ChartLevel {...route.params} />;
}
