export interface SelectOption<Value = unknown> {
  /** Compared by identity. */
  value: Value;
  label: string;
}
