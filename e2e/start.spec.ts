import { Mode, expect, test } from './journey';

const modes: Mode[] = ['mailbox', 'phone'];

for (const mode of modes) {
  test.describe(`Starting the ${mode}`, () => {
    test('shows the first page', async ({ open }) => {
      const page = await open(mode);
      await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    });

    test('tells the user that this version is too old', async ({ open, insurer }) => {
      insurer.seed({ supported: false });
      const page = await open(mode);
      await expect(page.getByRole('heading', { name: 'Update erforderlich!' })).toBeVisible();
    });
  });
}
