/** Leads the citizen to the first field that is not in order. */
export const focusFirstInvalid = (form: HTMLElement | undefined): void => {
  const field = form?.querySelector<HTMLElement>('.invalid');
  field?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  // A control of several parts is no field itself.
  const place = field?.matches('input, textarea, button')
    ? field
    : field?.querySelector<HTMLElement>('input, button');
  place?.focus({ preventScroll: true });
};
