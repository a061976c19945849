import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { playReaders } from './device-plugins';

interface AppSettings {
  /** The onboarding service's address; request paths are appended as they stand. */
  BASE_API_URL: string;
  /** See `playReaders`. */
  READERS?: string;
}

/** The settings that an installed app reads when it starts, so that one build serves every deployment. */
@Injectable({ providedIn: 'root' })
export class EnvironmentVariableService {
  private readonly http = inject(HttpClient);
  env?: AppSettings;

  async loadEnvironmentVariable(): Promise<void> {
    const headers = { 'Content-Type': 'application/json' };
    this.env = await firstValueFrom(this.http.get<AppSettings>('assets/appSettings.json', { headers }));
    playReaders(this.env.READERS);
    // From here on nothing leaves the page but to the app's own server and the bank's.
    const bank = new URL(this.env.BASE_API_URL, location.href).origin;
    document.head.append(
      Object.assign(document.createElement('meta'), { httpEquiv: 'Content-Security-Policy', content: `connect-src 'self' ${bank}` }),
    );
  }

  getAppSettings(): AppSettings | undefined {
    return this.env;
  }

  isEnvironmentLoaded(): boolean {
    return Object.keys(this.env ?? {}).length > 0;
  }

  address(path: string): string {
    if (!this.isEnvironmentLoaded())
      throw new Error('The settings are not there yet. Wait for loadEnvironmentVariable before the first request.');
    return this.env!.BASE_API_URL + path;
  }
}
