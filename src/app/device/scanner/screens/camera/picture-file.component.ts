import { ChangeDetectionStrategy, Component, output } from '@angular/core';

/** Takes a picture file in the place of the camera: a desktop computer often has none. */
@Component({
  selector: 'app-picture-file',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label class="globalFontMedium_14">
      <svg aria-hidden="true"><use href="assets/icons.svg#image-fill" /></svg>
      Bilddatei
      <input type="file" accept="image/*" (change)="choose($event)" />
    </label>
  `,
  styles: `
    label {
      position: relative;
      display: inline-flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-width: 80px;
      min-height: 56px;
      border-radius: var(--app-radius);
      cursor: pointer;
    }
    label:has(:focus-visible) {
      outline: 3px solid var(--app-focus-inverse);
    }
    svg {
      width: 24px;
      height: 24px;
    }
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
      cursor: pointer;
    }
  `,
})
export class PictureFileComponent {
  readonly chosen = output<File>();

  protected choose(event: Event): void {
    const input = event.target as HTMLInputElement;
    const file = input.files?.[0];
    // The same file can then be chosen once more.
    input.value = '';
    if (file) this.chosen.emit(file);
  }
}
