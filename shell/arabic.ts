/** The start pages' texts in Arabic, by the English ones. */
export const arabic: Record<string, string> = {
  // Pages
  Corvexa: 'كورفيكسا',
  'Business banking – Corvexa': 'الخدمات المصرفية للأعمال – كورفيكسا',
  'Register Device – Corvexa': 'تسجيل الجهاز – كورفيكسا',
  'Log in – Corvexa': 'تسجيل الدخول – كورفيكسا',
  'Session ended – Corvexa': 'انتهت الجلسة – كورفيكسا',
  'Security Tips – Corvexa': 'نصائح الأمان – كورفيكسا',
  'Contact Us – Corvexa': 'اتصل بنا – كورفيكسا',
  'Demo – Corvexa': 'عرض توضيحي – كورفيكسا',
  'Help – Corvexa': 'المساعدة – كورفيكسا',
  'Home – Corvexa': 'الصفحة الرئيسية – كورفيكسا',
  Information: 'معلومات',
  'Security Tips': 'نصائح الأمان',
  Demo: 'عرض توضيحي',
  'Contact Us': 'اتصل بنا',
  Help: 'المساعدة',
  'Call Us': 'اتصل بنا هاتفيًا',
  Close: 'إغلاق',

  // Registration
  'Register Device': 'تسجيل الجهاز',
  'Step 1 of 3': 'الخطوة 1 من 3',
  'Step 2 of 3': 'الخطوة 2 من 3',
  'Step 3 of 3': 'الخطوة 3 من 3',
  'This facility is available only if you are a Corporate User': 'هذه الخدمة متاحة لمستخدمي الشركات فقط',
  'If you are a corporate user enter your Corporate ID, Login ID and Password to register the device':
    'إذا كنت من مستخدمي الشركات فأدخل معرّف الشركة ومعرّف الدخول وكلمة المرور لتسجيل الجهاز',
  'If you are not a corporate user Contact Admin/Relationship Manager to know your Corporate ID / Login ID':
    'إذا لم تكن من مستخدمي الشركات فتواصل مع المسؤول أو مدير العلاقات لمعرفة معرّف الشركة ومعرّف الدخول',
  'Next >': 'التالي',
  Language: 'اللغة',
  'Corporate ID': 'معرّف الشركة',
  'Login ID': 'معرّف الدخول',
  Password: 'كلمة المرور',
  'Enter the Corporate ID as provided by the bank': 'أدخل معرّف الشركة كما زوّدك به البنك',
  'Enter the Login ID as provided by the bank': 'أدخل معرّف الدخول كما زوّدك به البنك',
  'Enter the Password as provided by the bank': 'أدخل كلمة المرور كما زوّدك بها البنك',
  'Activate Now': 'فعّل الآن',
  'Please provide valid credentials': 'يرجى إدخال بيانات صحيحة',
  'Enter valid Password': 'أدخل كلمة مرور صحيحة',
  'Your device is registered. Log in to begin.': 'تم تسجيل جهازك. سجّل الدخول للبدء.',
  'Would you like to log in with your face from now on?': 'هل تريد تسجيل الدخول ببصمة الوجه من الآن فصاعدًا؟',
  'Face login': 'الدخول ببصمة الوجه',
  Proceed: 'متابعة',
  'Remind me later': 'ذكّرني لاحقًا',
  'Not interested': 'لا أرغب',
  Yes: 'نعم',
  No: 'لا',

  // Login
  'Welcome to Corvexa Online Banking': 'مرحبًا بك في خدمات كورفيكسا المصرفية',
  Welcome: 'مرحبًا',
  'Log in': 'تسجيل الدخول',
  'Log out': 'تسجيل الخروج',
  'Enter your user ID': 'أدخل معرّف المستخدم',
  Submit: 'متابعة',
  Continue: 'متابعة',
  Authenticate: 'متابعة',
  Cancel: 'إلغاء',
  Fingerprint: 'بصمة الإصبع',
  Face: 'بصمة الوجه',
  'Scan your fingerprint for login': 'امسح بصمة إصبعك لتسجيل الدخول',
  'Enter Password': 'أدخل كلمة المرور',
  'Select Security question': 'اختر سؤال الأمان',
  'Please Select Question': 'يرجى اختيار سؤال',
  'Enter Answer': 'أدخل الإجابة',
  Answer: 'الإجابة',
  'Please wait...': 'يرجى الانتظار...',
  'Logging in. Please wait...': 'جارٍ تسجيل الدخول. يرجى الانتظار...',
  'IMPORTANT INFORMATION': 'معلومات مهمة',
  'Never share your login User ID, Password or Security Token device with anyone':
    'لا تشارك أبدًا معرّف الدخول أو كلمة المرور أو جهاز رمز الأمان مع أي شخص',
  'Access to online banking is disabled after three consecutive invalid login attempts':
    'يتوقف الدخول إلى الخدمات المصرفية بعد ثلاث محاولات دخول خاطئة متتالية',
  'APPLY FOR CORVEXA': 'قدّم طلبًا لفتح حساب كورفيكسا',
  'Resume your Application': 'استكمل طلبك',

  // Errors
  'Please provide valid login credentials': 'يرجى إدخال بيانات دخول صحيحة',
  'Enter valid input': 'أدخل بيانات صحيحة',
  'Please enter all the details': 'يرجى إدخال جميع البيانات',
  'Please enter Password': 'يرجى إدخال كلمة المرور',
  'Please select Question.': 'يرجى اختيار السؤال.',
  'Please enter answer.': 'يرجى إدخال الإجابة.',
  'Your phone is offline. Connect it and try again. What you typed is still here.':
    'هاتفك غير متصل بالإنترنت. اتصل ثم حاول مرة أخرى. ما كتبته ما زال محفوظًا هنا.',
  'The bank does not answer. What you typed is still here. Try again in a few minutes.':
    'البنك لا يستجيب. ما كتبته ما زال هنا. حاول مرة أخرى بعد بضع دقائق.',
  'Something went wrong on this phone. What you typed is still here. Try again.':
    'حدث خطأ ما على هذا الهاتف. ما كتبته ما زال هنا. حاول مرة أخرى.',
  'These details are not correct. Check them and try again.': 'هذه البيانات غير صحيحة. تحقق منها وحاول مرة أخرى.',
  'Your saved password is no longer valid. Please enter the new one.': 'كلمة المرور المحفوظة لم تعد صالحة. يرجى إدخال الجديدة.',
  'Attempts left:': 'المحاولات المتبقية:',
  'Your login took too long. Please start again.': 'استغرق تسجيل الدخول وقتًا طويلًا. يرجى البدء من جديد.',
  'Your access is locked after three wrong attempts. Call the bank to have it opened again.':
    'تم إيقاف دخولك بعد ثلاث محاولات خاطئة. اتصل بالبنك لإعادة تفعيله.',
  'The app cannot start. Please install it again.': 'تعذّر تشغيل التطبيق. يرجى تثبيته من جديد.',
  'This phone cannot play the film.': 'لا يستطيع هذا الهاتف تشغيل الفيلم.',
  'The bank needs a newer version of this app. Install it from the store and open it again.':
    'يتطلب البنك إصدارًا أحدث من هذا التطبيق. ثبّته من المتجر ثم افتحه من جديد.',
  'This network is not safe: another computer answers in place of the bank. Connect to another network and open the app again.':
    'هذه الشبكة غير آمنة: جهاز آخر يجيب بدلًا من البنك. اتصل بشبكة أخرى ثم افتح التطبيق من جديد.',
  'The bank does not answer': 'البنك لا يستجيب',
  'The bank has not answered, but may have done it. Ask again on the watch: it is carried out only once.':
    'لم يرد البنك، وقد يكون نفّذ الطلب. اطلبه من الساعة مرة أخرى: لن يُنفَّذ إلا مرة واحدة.',
  'The bank has carried it out, but the watch cannot be reached. If you ask again on the watch, it is not done twice.':
    'نفّذ البنك الطلب، لكن تعذّر الوصول إلى الساعة. إذا طلبته من الساعة مرة أخرى فلن يُنفَّذ مرتين.',
  'The watch cannot be reached.': 'تعذّر الوصول إلى الساعة.',
  Watch: 'الساعة',
  'No login is saved on this device.': 'لا توجد بيانات دخول محفوظة على هذا الجهاز.',
  'You are still logged in. Check your connection and try again.': 'ما زلت مسجّل الدخول. تحقق من اتصالك وحاول مرة أخرى.',
  'Try again': 'حاول مرة أخرى',
  'The bank could not be told that you log out. You are logged out on this phone.':
    'تعذّر إبلاغ البنك بتسجيل خروجك. تم تسجيل خروجك على هذا الهاتف.',

  // Session ended
  'Session ended': 'انتهت الجلسة',
  'Your Session got logged out due to any of the following reason(s).': 'تم إنهاء جلستك لأحد الأسباب التالية.',
  'Inactive session time out.': 'انتهاء مهلة الجلسة لعدم النشاط.',
  'Parallel login from other device/browser.': 'تسجيل دخول متزامن من جهاز أو متصفح آخر.',
  'Technical reasons.': 'أسباب فنية.',
  'Bank maintenance activity.': 'أعمال صيانة في البنك.',

  // Contact and help
  'Talk to us': 'تحدث إلينا',
  'Write to us': 'راسلنا',
  'Something does not work?': 'هل هناك ما لا يعمل؟',
  "Mail us the app's support log. It holds no passwords and no account data.":
    'أرسل إلينا سجل الدعم الخاص بالتطبيق. لا يحتوي على كلمات مرور ولا بيانات حسابات.',
  'Mail the support log': 'إرسال سجل الدعم',
  'About this app': 'حول التطبيق',
  'Please configure Mail in your Mobile': 'يرجى إعداد البريد على هاتفك',
  'This Page is under construction....': 'هذه الصفحة قيد الإنشاء....',

  // Security tips
  'Keep your login to yourself': 'احتفظ ببيانات دخولك لنفسك',
  'Never tell anyone your password, your security answers or a one-time code. The bank never asks for them.':
    'لا تخبر أحدًا بكلمة المرور أو إجابات الأمان أو الرمز المؤقت. البنك لا يطلبها أبدًا.',
  'Choose a password that you use nowhere else, and change it when you think that someone has seen it.':
    'اختر كلمة مرور لا تستخدمها في مكان آخر، وغيّرها إذا ظننت أن أحدًا رآها.',
  'Look after your phone': 'اعتنِ بهاتفك',
  'Lock your phone with a code, a fingerprint or your face.': 'اقفل هاتفك برمز أو ببصمة إصبعك أو وجهك.',
  'Install the app and its updates from the official store only.': 'ثبّت التطبيق وتحديثاته من المتجر الرسمي فقط.',
  'Log out when you have finished, and tell the bank at once when your phone is lost.':
    'سجّل الخروج عند الانتهاء، وأبلغ البنك فورًا عند فقدان هاتفك.',
  'Beware of false messages': 'احذر الرسائل المزيفة',
  'Do not follow links to the bank in mails or text messages. Open the app yourself.':
    'لا تتبع روابط البنك في رسائل البريد أو الرسائل النصية. افتح التطبيق بنفسك.',
  'Check the beneficiary and the amount before you approve a payment.': 'تحقق من المستفيد والمبلغ قبل الموافقة على أي دفعة.',

  // Demo
  'A demonstration of the login': 'عرض توضيحي لتسجيل الدخول',
};
