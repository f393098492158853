export * from './person/names';
export * from './person/personalStatus';
export * from './person/rights';
