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
