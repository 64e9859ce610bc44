import { Routes } from '@angular/router';

const loadContactPage = async () => (await import('./contact/contact.page')).ContactPage;

/** Each with its whole path: who offers a way to one of them asks whether it exists. */
export const supportRoutes: Routes = [
  { path: 'support/contact', loadComponent: loadContactPage },
  { path: 'support/contact2', loadComponent: loadContactPage },
  { path: 'support/contact-form', loadComponent: async () => (await import('./contact/contact-form.page')).ContactFormPage },
];
