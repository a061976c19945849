import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { MatMenuModule } from '@angular/material/menu';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from './icon.component';

interface NamedOption {
  name: string;
}

/** One choice out of a short list: of named records, or of plain texts behind the country's dialling code. */
@Component({
  selector: 'app-dropdown',
  imports: [IconComponent, MatMenuModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Else the browser shows the text key as a tip.
  host: { '[attr.title]': 'null' },
  templateUrl: './dropdown.component.html',
  styleUrl: './dropdown.component.scss',
})
export class DropdownComponent<Option extends NamedOption | string> {
  readonly title = input('');
  readonly isNumberedTypeDropdown = input(false);
  readonly optionList = input.required<readonly Option[]>();
  readonly selectedOption = input<Option>();
  readonly disable = input(false);
  /** The chosen record, or the chosen text's position in the list. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the screens know it by this name
  readonly onSelect = output<Option | number>();
  protected readonly chosen = linkedSignal(this.selectedOption);

  protected optionClicked(choice: Option | number): void {
    this.chosen.set(typeof choice === 'number' ? this.optionList()[choice] : choice);
    this.onSelect.emit(choice);
  }

  protected nameOf(option: Option | undefined): string {
    return typeof option === 'string' ? option : (option?.name ?? this.title());
  }
}
