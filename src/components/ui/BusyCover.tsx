import { Loading } from './Loading';
import { AppColors, AppStyles } from './theme';

/** Lies over its parent and takes its touches. */
export function BusyCover() {
  return (
    <Loading styleWrapper={AppStyles.loadingWrapper} styleContent={AppStyles.loadingContent} color={AppColors.white} />
  );
}
