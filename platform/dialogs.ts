import type * as Phone from './plugins';
import type { Question } from './sheet';

// Every page loads this module, because it asks for the app's version. The code that draws is loaded when it is needed.
const sheet = () => import('./sheet');
const ask = async (question: Question) => (await sheet()).ask(question);
const notice = async (title: string, message: string) => (await sheet()).notice(title, message);

export const dialog: Phone.NativeDialog = { confirm: ask, alert: ({ title = '', message }) => notice(title, message) };

// An indicator that cannot be drawn, because the browser is offline, must not stop what it stands for.
const ignore = () => {};
export const activity: Phone.ActivityIndicator = {
  show: ({ text }) => sheet().then(({ showBusy }) => showBusy(text), ignore),
  hide: () => sheet().then(({ hideBusy }) => hideBusy(), ignore),
};

export const actionSheet: Phone.ActionSheet = {
  async show({ title = '', buttonLabels, addCancelButtonWithLabel, addDestructiveButtonWithLabel }) {
    const buttons = [addDestructiveButtonWithLabel, ...buttonLabels, addCancelButtonWithLabel].filter((label) => label !== undefined);
    return ask({ title, buttons });
  },
};

const about = { name: 'Corvexa Business', version: '1.0.0' };
export const appInfo: Phone.AppInfo = { get: async () => about, showAbout: () => notice(about.name, `Version ${about.version}`) };
