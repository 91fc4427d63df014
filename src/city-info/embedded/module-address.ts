interface Visit {
  token: string;
  language: string;
  stage: string;
  now: number;
}

/** The address brings its own query, in which the citizen's token and language have their places. */
export const moduleAddress = (
  host: string | undefined,
  { token, language, stage, now }: Visit,
): string | undefined =>
  host &&
  host
    .replace('{{token}}', () => encodeURIComponent(token))
    .replace('{{lang}}', () => encodeURIComponent(language)) +
    `&env=${encodeURIComponent(stage)}&date=${now}`;
