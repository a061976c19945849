import type { Share } from '../share';

/** What explains the windows of deposits. */
export const help: Share = {
  help: {
    'Initiate_Investment_Help.htm': [
      ['New deposit', 'وديعة جديدة'],
      [
        'Choose from left to right: each list shows what the bank still has. The rate is for just this amount and term.',
        'اختر بالترتيب: تعرض كل قائمة ما يتوفر لدى البنك. السعر خاص بهذا المبلغ وهذه المدة.',
      ],
    ],
    'Customer_Rates_Help.htm': [
      ['Your rates', 'أسعارك'],
      [
        'Choose from left to right. The rates hold for your company on the day shown below them.',
        'اختر بالترتيب. تسري الأسعار على شركتك في اليوم المبين أسفلها.',
      ],
    ],
    'Initiate_Call_CD_Help.htm': [
      ['Money on call', 'سحب وديعة تحت الطلب'],
      ['The money arrives once the days of notice are over.', 'يصل المبلغ بعد انتهاء أيام الإشعار.'],
    ],
    'Amend_Settlement_Instruction_Help.htm': [
      ['Other instructions', 'تعليمات أخرى'],
      ['They hold from their approval on, for all that is paid out later.', 'تسري منذ اعتمادها على كل ما يُصرف لاحقاً.'],
    ],
  },
};
