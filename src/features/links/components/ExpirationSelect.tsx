import { linksTypes } from '@/components/ui/EntitiesUtils';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { t } from '@/i18n';
import type { ExpirationRecord, LinkTypeRecord } from '../records';

type Props = {
  typeLinks?: LinkTypeRecord[];
  value?: ExpirationRecord;
  placeholder?: string;
  onChange: (expiration: ExpirationRecord) => void;
  /** In place of the choice, while there is nothing to choose from. */
  onPress?: () => void;
};

/** Offers the lifetimes that the server allows for a public link. */
export function ExpirationSelect({ typeLinks, value, placeholder, onChange, onPress }: Props) {
  async function choose() {
    const offered = typeLinks?.find(({ idTipoEnlace }) => idTipoEnlace === linksTypes.public)?.caducidades;
    const chosen = await chooseOption(
      offered?.map((record) => ({ id: record.idCaducidad, name: record.nombre, record })),
    );
    if (chosen) onChange(chosen.record);
  }
  return (
    <SelectForm
      id="expiration"
      label={t('MVL_caducidad_del_enlace')}
      placeholder={placeholder}
      selectedItemValue={value?.nombre}
      handleOpenSelect={onPress ?? choose}
    />
  );
}
