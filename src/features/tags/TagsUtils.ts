/**
 * These numbers go to the server and key the stored lists.
 */
export const tagType = { all: 0, nets: 1, people: 2, activities: 3, files: 5, messages: 8 } as const;
