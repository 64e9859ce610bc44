/*
 * Leads a user to the point where the app asks for a rating, and from a negative answer on to the
 * feedback form and back home. The stored counter is set by hand before the login, which spares
 * the test four earlier successes.
 */
import { openStates } from './browser-storage';
import { expect, expectAccessible, test } from './journey';
import { press } from './pdf-submission';
import { MARA, registerPhone, signIn } from './registered-phone';

test('asks for a rating after the fifth success, and leads on who does not like the app', async ({ open, insurer }) => {
  const page = await open('phone');
  await registerPhone(page, insurer, MARA);
  const states = await openStates(page);
  // The value is stored as JSON text. It starts at 4, so that one more success in this test makes
  // 5.
  await states.evaluate(states => states.put('appRating', '{"uses":4}'));
  await signIn(page);
  const tabs = page.getByRole('navigation');
  await tabs.getByRole('button', { name: 'Vertrag' }).click();
  await expect(page.getByRole('button', { name: /Verträge und Tarife einsehen/ })).toBeVisible();
  await tabs.getByRole('button', { name: 'Startseite' }).click();

  // Not before the user has seen the page for a while
  await expect(page.getByRole('dialog', { name: 'Wie gefällt Ihnen die Valdoria Heltrava?' })).toBeVisible();
  await expectAccessible(page);
  // The negative answer leads to a form inside the app, where the opinion can be written down.
  await press(page, 'Nicht wirklich');
  await expect(page.getByRole('heading', { name: 'Feedback-Formular' })).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Ihr Feedback' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'zurück');
  await expect(page.getByRole('heading', { level: 1, name: MARA.name })).toBeVisible();
});
