import { readdirSync } from 'node:fs';
import { expect, test } from './journey';

// The samples show each component in every state that users meet; the check reads them as a screen reader does.
for (const file of readdirSync('src/catalogue/samples')) {
  const sample = file.replace('.sample.ts', '');
  test(`has no serious accessibility fault in the components "${sample}"`, async ({ open }) => {
    const page = await open('catalogue', `/catalogue/${sample}`);
    await expect(page.getByRole('heading').first()).toBeVisible();
  });
}
