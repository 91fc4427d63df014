interface Part {
  seed(): void;
  show(): Record<string, unknown>;
}

const parts: Part[] = [];

/**
 * Keeps what a part of the platform remembers. It is seeded at the start and at each reset, in the order in
 * which the parts ask; tests see what `show` makes of it.
 */
export function keepState<State extends object>(
  seed: () => State,
  show: (state: State) => Record<string, unknown> = () => ({}),
): State {
  const state = seed();
  parts.push({ seed: () => Object.assign(state, seed()), show: () => show(state) });
  return state;
}

export const resetPlatform = () => {
  for (const part of parts) part.seed();
};

export const showState = (): Record<string, unknown> =>
  Object.assign({}, ...parts.map((part) => part.show())) as Record<string, unknown>;
