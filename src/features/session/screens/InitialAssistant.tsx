import { useEffect, useState } from 'react';
import { Loading } from '@/components/ui/Loading';
import { resetTo } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { cleanName, showInfoNomina } from '@/core/utils/UserUtils';
import { getFieldsToInitialAssistan, type SectionToFill } from '../actions/welcome';
import { FormUserRequiredData } from '../components/assistant/FormUserRequiredData';
import { PrivacyPolicy } from '../components/assistant/PrivacyPolicy';
import { InfoUserNominaModal } from '../components/payroll/InfoUserNominaModal';

const DEFAULT_PICTURE = 'imagen_00.png';

const isIncomplete = ({ nombre, apellido1, nombreImagen }: PersonRecord) =>
  !cleanName(nombre) || !cleanName(apellido1) || nombreImagen === DEFAULT_PICTURE;

/** Privacy policy, required data and payroll question, each only when it is due. */
export function InitialAssistant() {
  const dispatch = useAppDispatch();
  const user = useMe();
  const hasAccepted = !!user?.aceptaPoliticaPrivacidad;
  // The data are asked for only after an acceptance made here. Undefined while the server has not said which.
  const [sections, setSections] = useState<SectionToFill[] | undefined>([]);
  const [lacksData, setLacksData] = useState(false);
  const [hasAnswered, setAnswered] = useState(false);

  // Decided before the form shows: a record that is read again must not take it away half filled in.
  if (user && !hasAccepted && lacksData !== isIncomplete(user)) setLacksData(isIncomplete(user));

  useEffect(() => {
    if (hasAccepted) return;
    setSections(undefined);
    void dispatch(getFieldsToInitialAssistan()).then((outcome) => setSections(outcome.ok ? outcome.data : []));
  }, [hasAccepted, dispatch]);

  const asksData = lacksData && sections?.length !== 0;
  const asksPayroll = !hasAnswered && showInfoNomina(user);
  const isDone = hasAccepted && !asksData && !asksPayroll;

  useEffect(() => {
    if (isDone) resetTo('home');
  }, [isDone]);

  if (!user || !hasAccepted) return <PrivacyPolicy />;
  if (asksData && sections) {
    return <FormUserRequiredData user={user} sections={sections} onSaved={() => setLacksData(false)} />;
  }
  if (asksData || isDone) return <Loading />;
  return <InfoUserNominaModal onAnswered={() => setAnswered(true)} />;
}
