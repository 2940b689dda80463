export * from './create-notifier';
export * from './create-run-alone';
export * from './filter-not-null';
export * from './first-in-time';
export * from './next-task';
export * from './select-snapshot';
export * from './tap-async';
export * from './when-downloads-rest';
