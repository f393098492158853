import type { ScreenProps } from '@/core/navigation/params';
import { PageForm } from '../components/PageForm';
import { PageView } from '../components/PageView';
import type { NotebookPageRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a page, it writes a new one. */
    newNotebookPage: { notebookPage?: NotebookPageRecord } | undefined;
  }
}

/** The platform offers no way to change or delete a page, so one is created only when it has been written. */
export function NewNotebookPage({ navigation, route }: ScreenProps<'newNotebookPage'>) {
  const page = route.params?.notebookPage;
  if (page) return <PageView page={page} />;
  return <PageForm onSaved={(notebookPage) => navigation.setParams({ notebookPage })} />;
}
