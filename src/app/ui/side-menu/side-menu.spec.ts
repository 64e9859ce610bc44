import { markItemAsSelected } from './side-menu';

it('marks one entry at a time, for a moment if wanted', () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<i id="bank"></i><i id="address"></i>';
  const marked = () => Array.from(document.querySelectorAll('.selectedMenuItem'), ({ id }) => id);
  markItemAsSelected('#address');
  markItemAsSelected('#bank', true);
  markItemAsSelected(undefined);
  vi.advanceTimersByTime(499);
  expect(marked()).toEqual(['bank']);
  vi.advanceTimersByTime(1);
  expect(marked()).toEqual([]);
  vi.useRealTimers();
});
