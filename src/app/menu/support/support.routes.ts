/*
 * Maps the support addresses to pages that are fetched by a dynamic import when their route is
 * opened; plain 'support' redirects to the topic selection.
 */
import { Routes } from '@angular/router';

/**
 * Shared by two route entries. Angular's default reuse rule compares the entries, not the
 * component, so going from one to the other builds a new page.
 */
const loadContactPage = async () => (await import('./contact/contact.page')).ContactPage;

/** Each with its whole path: who offers a way to one of them asks whether it exists. */
export const supportRoutes: Routes = [
  { path: 'support', pathMatch: 'full', redirectTo: 'support/topic-selection-app' },
  {
    path: 'support/topic-selection-app',
    loadComponent: async () => (await import('./faq/topic-selection-app.page')).TopicSelectionAppPage,
  },
  { path: 'support/faq', loadComponent: async () => (await import('./faq/faq.page')).FaqPage },
  { path: 'support/help', loadComponent: async () => (await import('./faq/help.page')).HelpPage },
  { path: 'support/contact', loadComponent: loadContactPage },
  { path: 'support/contact2', loadComponent: loadContactPage },
  { path: 'support/contact-form', loadComponent: async () => (await import('./contact/contact-form.page')).ContactFormPage },
];
