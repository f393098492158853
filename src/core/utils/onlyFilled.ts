/** Without the parameters that are empty, zero or false, which the server takes for changes. */
export const onlyFilled = (params: object) => Object.fromEntries(Object.entries(params).filter(([, value]) => value));
