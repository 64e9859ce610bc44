import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

const PICTURES: Partial<Record<string, string>> = { '1': 'man', '2': 'woman' };

/** Stands for a person by the sex that the insurer knows: "1" male, "2" female. Of others there is no picture. */
@Component({
  selector: 'app-person-picture',
  template: `
    @if (picture(); as picture) {
      <img [src]="'assets/pictures/people/' + picture + '.svg'" [alt]="alt()" />
    }
  `,
  styles: `
    :host {
      display: block;
      flex: none;
      width: 32px;
      aspect-ratio: 1;
    }
    img {
      display: block;
      width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonPictureComponent {
  readonly sex = input('');
  readonly alt = input('');
  protected readonly picture = computed(() => PICTURES[this.sex()]);
}
