import type { Share } from '../share';

/** What explains each list of messages. */
export const help: Share = {
  help: {
    'Dashboard/Alerts.htm': [
      ['Alerts', 'التنبيهات'],
      [
        'What waits for you, and what became of what you made. Unread ones are bold. Open one to read it: what can be done about it stands below it.',
        'ما ينتظرك، وما آلت إليه معاملاتك. غير المقروء بخط عريض. افتح تنبيهاً لقراءته: ما يمكن فعله بشأنه يظهر أسفله.',
      ],
    ],
    'Dashboard/Notifications.htm': [
      ['Notifications', 'الإشعارات'],
      [
        'The bank tells you here of answers to your messages and of reports that are written.',
        'يخبرك البنك هنا بالردود على رسائلك وبالتقارير الجاهزة.',
      ],
    ],
    'Dashboard/Inbox.htm': [
      ['Inbox', 'الوارد'],
      [
        'Messages from your bank. To answer one, choose it and press “Reply”. What you delete lies in the trash first.',
        'رسائل من البنك. للرد على رسالة اخترها واضغط «رد». ما تحذفه ينتقل إلى المهملات أولاً.',
      ],
    ],
    'Dashboard/Sent_Mail.htm': [
      ['Sent', 'المرسل'],
      ['What you have written to the bank. Answers arrive in the inbox.', 'ما كتبته إلى البنك. تصل الردود إلى الوارد.'],
    ],
    'Dashboard/View_Trash.htm': [
      ['Trash', 'المهملات'],
      [
        'What you have deleted can still be read here. Deleted here, it is gone for good.',
        'ما حذفته يمكن قراءته هنا. إذا حُذف من هنا فلا يمكن استعادته.',
      ],
    ],
    'Alerts_Help.htm': [
      ['All alerts', 'كل التنبيهات'],
      [
        'Filter by urgency or day in the heading of a column. Choose several rows to delete them together. Under “What I hear of” you choose what the bank tells you.',
        'رشّح حسب الأهمية أو اليوم من عنوان العمود. اختر عدة صفوف لحذفها معاً. في «ما أُبلَّغ به» تختار ما يخبرك به البنك.',
      ],
    ],
  },
};
