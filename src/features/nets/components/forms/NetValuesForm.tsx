/*
 * Shows the key and value collections of one net as read-only rows, a heading for each collection.
 * Loads are started on mount, the values are read from the store under the net's id, and a
 * not-loaded screen stands in until they are there. Rows follow the place numbers of the
 * collection, with ties settled by key: { b: 2, a: 2, c: 1 } is shown as c, a, b.
 */
import { Fragment } from 'react';
import { InputForm } from '@/components/ui/form/InputForm';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getKeysValuesNet } from '../../actions/keysValues';
import { getNetsEnvironmentCollections } from '../../actions/netServices';
import type { KeyValueCollectionRecord } from '../../keysValuesNetsSlice';
import type { NetRecord } from '../../records';
import { ColumnWrapper, FormHeading } from './formParts';

/** A key without a place in the order is not shown. */
const orderedKeys = ({ keysOrdenes }: KeyValueCollectionRecord) =>
  Object.entries(keysOrdenes ?? {})
    .sort(([a, placeA], [b, placeB]) => placeA - placeB || a.localeCompare(b))
    .map(([key]) => key);

export function NetValuesForm({ net: { idRed, entorno } }: { net: NetRecord }) {
  // A net without entorno gives useLoad a falsy loader. The hook is still called, since hooks must
  // run in the same order on each render; for that reason the early returns come after all of
  // them.
  useLoad(entorno && getNetsEnvironmentCollections, { idEntorno: entorno?.idEntorno });
  const load = useLoad(getKeysValuesNet, { idRed });
  const netValues = useAppSelector(({ keysValuesNets }) => keysValuesNets.keysValues[idRed]);
  if (!netValues) return <NotLoaded load={load} icon="list" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;

  // Entries that aren't objects are dropped, as the rows below read fields from them. The truth
  // test is needed beside typeof, because typeof null is 'object' too.
  const collections = Object.entries<unknown>(netValues).filter(
    (entry): entry is [string, KeyValueCollectionRecord] => !!entry[1] && typeof entry[1] === 'object',
  );
  if (!collections.length) return <EmptyState icon="list" title={t('MSG_no_hay_elementos')} />;
  return (
    <ColumnWrapper>
      {collections.map(([id, collection]) => (
        <Fragment key={id}>
          <FormHeading text={collection.nombre} />
          {orderedKeys(collection).map((key) => (
            <InputForm
              key={key}
              id={key}
              label={key}
              placeholder={collection.keysDescripciones?.[key]}
              value={String(collection.keysValues?.[key] ?? '')}
              reading
            />
          ))}
        </Fragment>
      ))}
    </ColumnWrapper>
  );
}
