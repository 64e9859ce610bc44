import { expect, expectAccessible, test } from './journey';

// The samples show each component in every state that users meet; the check reads them as a screen reader does.
test('has no component with a serious accessibility fault', async ({ open }) => {
  const page = await open('catalogue', '/catalogue');
  const samples = await page.getByRole('link').evaluateAll(links => links.map(link => link.getAttribute('href')!));
  expect(samples.length).toBeGreaterThan(4);
  for (const sample of samples) {
    await open('catalogue', sample);
    await expect(page.getByRole('heading').first()).toBeVisible();
    await expectAccessible(page);
  }
});
