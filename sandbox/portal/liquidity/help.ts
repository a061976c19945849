import type { Share } from '../share';

/** What explains the windows of sweeps and loans. */
export const help: Share = {
  help: {
    'SweepStructure_Help.htm': [
      ['Sweep structures', 'هياكل ترحيل الأرصدة'],
      [
        'A structure moves money between your accounts by itself. Each instruction says from where, to where, how much and when; they run in the order that you give them. Nothing changes before someone else has approved it.',
        'ينقل الهيكل الأموال بين حساباتك تلقائياً. تحدد كل تعليمة من أين وإلى أين وكم ومتى، وتُنفذ التعليمات بالترتيب الذي تحدده. لا يتغير شيء قبل أن يعتمده شخص آخر.',
      ],
    ],
    'AmendLoan_Help.html': [
      ['Loans between your companies', 'القروض بين شركاتك'],
      ['Loans are drawn under an agreement, up to its limit.', 'تُسحب القروض بموجب اتفاقية وضمن حدها.'],
    ],
  },
};
