import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { ResolveFn } from '@angular/router';
import { TranslateService, type TranslationObject } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

/** Each folder has text files of its own, so that the first screen loads no other folder's texts. */
@Injectable({ providedIn: 'root' })
export class Texts {
  private readonly http = inject(HttpClient);
  private readonly words = inject(TranslateService);
  private readonly folders = new Set(['core']);
  private readonly loads = new Map<string, Promise<void>>();

  async open(folder: string): Promise<void> {
    this.folders.add(folder);
    await this.load(folder, this.words.getCurrentLang() ?? 'en');
  }

  /** The texts of every folder opened so far. */
  async translate(language: string): Promise<void> {
    await Promise.all([...this.folders].map((folder) => this.load(folder, language)));
  }

  private load(folder: string, language: string): Promise<void> {
    const file = `i18n/${folder}.${language}.json`;
    const load = this.loads.get(file) ?? this.fetch(file, language);
    this.loads.set(file, load);
    load.catch(() => this.loads.delete(file)); // the next visit tries again
    return load;
  }

  private async fetch(file: string, language: string): Promise<void> {
    this.words.setTranslation(language, await firstValueFrom(this.http.get<TranslationObject>(file)), true);
  }
}

/** For a folder's route: `resolve: { texts: texts('documents') }`. */
export const texts =
  (folder: string): ResolveFn<void> =>
  () =>
    inject(Texts).open(folder);
