/** An input form as it lives in the store. The page that shows it binds its form group to this slice. */
export interface FormState<Model> {
  model: Model;
  dirty: boolean;
  status: string;
  errors: Record<string, unknown>;
}

export function untouchedForm<Model>(model: Model): FormState<Model> {
  return { model, dirty: false, status: '', errors: {} };
}

/** The form with other values in some of its fields; what is known of the user's typing stays. */
export function withValues<Model>(form: FormState<Model>, values: Partial<Model>): FormState<Model> {
  return { ...form, model: { ...form.model, ...values } };
}
