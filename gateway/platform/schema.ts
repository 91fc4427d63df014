/** Building blocks for the bodies that routes accept. */
export const filled = { type: 'string', minLength: 1 } as const;
export const words = { type: 'string' } as const;
export const flag = { type: 'boolean' } as const;
export const list = { type: 'array' } as const;
export const texts = { type: 'array', items: { type: 'string' } } as const;

type Members = Record<string, object>;

export const body = (required: Members, optional: Members = {}) => ({
  body: { type: 'object', required: Object.keys(required), properties: { ...optional, ...required } },
});

/** A single text as a JSON document, quotes and all. */
export const jsonText = (value: string) => JSON.stringify(value);
