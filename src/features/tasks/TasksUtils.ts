export { tasksState } from './columns';
export * from './rules/analysis';
export * from './rules/catalogues';
export * from './rules/permissions';
