/** Pages and scripts hold their texts in English. The Arabic ones are found by them, and loaded only when they are needed. */
let arabic: Record<string, string> = {};

export const say = (english: string): string => arabic[english] ?? english;

const labels = () => ({
  register: say('Register Device'),
  corporateid: say('Corporate ID'),
  loginid: say('Login ID'),
  password: say('Password'),
  submit: say('Continue'),
  cancel: say('Cancel'),
  faceauthconfirmation: say('Would you like to log in with your face from now on?'),
  faceauthtitle: say('Face login'),
  proceed: say('Proceed'),
  remindemelater: say('Remind me later'),
  notinterested: say('Not interested'),
  yes: say('Yes'),
  no: say('No'),
  deviceregistered: say('Your device is registered. Log in to begin.'),
  welcome: say('Welcome'),
  login: say('Log in'),
});

export let lang_bundle_object = labels();

function translatePage(): void {
  const texts = document.createTreeWalker(document.documentElement, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const english = text.data.trim().replace(/\s+/g, ' ');
    if (english) text.data = text.data.replace(text.data.trim(), () => say(english));
  }
  for (const name of ['placeholder', 'aria-label'])
    for (const element of document.querySelectorAll(`[${name}]`)) element.setAttribute(name, say(element.getAttribute(name)!));
}

const chosenLanguage = (): string | null => localStorage.getItem('loginLanguage');
export const isArabic = (language = chosenLanguage()): boolean => language === 'ar_SA';

/** Brings the page into the language that was chosen at the registration, or into another. */
export async function applyLanguage(language?: string): Promise<void> {
  if (!isArabic(language)) return;
  ({ arabic } = await import('./arabic'));
  lang_bundle_object = labels();
  const root = document.documentElement;
  root.lang = 'ar';
  root.dir = 'rtl';
  root.classList.add('rtl');
  translatePage();
}
