/** Phones lack some of these, their users refuse others, and some plug-ins never call back. The device panel says which, or a test. */
export const moods = ['answers', 'refuses', 'is silent'] as const;
export type Mood = (typeof moods)[number];

export const calls = [
  'NativeDialog.confirm',
  'NativeDialog.alert',
  'ActivityIndicator.show',
  'ActivityIndicator.hide',
  'AppInfo.get',
  'FaceDetection.detect',
  'Fingerprint.isSupported',
  'Fingerprint.verify',
  'Mail.isAvailable',
  'Mail.open',
  'Files.append',
  'Files.read',
  'Files.remove',
  'SecureStorage.get',
  'SecureStorage.set',
  'Watch.send',
  'Push.register',
  'Push.getLaunchMessage',
] as const;

const key = 'phone';
export const moodOf = (call: string): Mood => JSON.parse(localStorage.getItem(key) ?? '{}')[call] ?? 'answers';
export const setMood = (call: string, mood: Mood): void =>
  localStorage.setItem(key, JSON.stringify({ ...JSON.parse(localStorage.getItem(key) ?? '{}'), [call]: mood }));

const unwilling: Partial<Record<Mood, () => Promise<never>>> = {
  refuses: () => Promise.reject(new Error('Not on this phone')),
  'is silent': () => new Promise(() => {}),
};

/** The plug-in as this phone has it. */
export const inMood = <Plugin extends object>(name: string, plugin: Plugin): Plugin =>
  new Proxy(plugin, { get: (all, method) => unwilling[moodOf(`${name}.${String(method)}`)] ?? Reflect.get(all, method) });
