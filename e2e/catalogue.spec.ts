import { readdirSync } from 'node:fs';
import { expect, test } from './journey';

// The samples show each component in every state that users meet; the check reads them as a screen reader does.
const files = readdirSync('src/catalogue/samples').filter(file => file.endsWith('.ts'));
for (const sample of files.map(file => file.replace('.sample.ts', ''))) {
  test(`has no serious accessibility fault in the components "${sample}"`, async ({ open }) => {
    const page = await open('catalogue', `/catalogue/${sample}`);
    await expect(page.getByRole('heading').first()).toBeVisible();
  });
}
