/** Leads the citizen to the first field that is not in order. */
export const focusFirstInvalid = (form: HTMLElement | undefined): void => {
  const field = form?.querySelector<HTMLElement>('.invalid');
  field?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  field?.focus({ preventScroll: true });
};
