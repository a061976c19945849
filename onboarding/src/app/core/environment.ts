/** Fixed when the app is built. The address for requests is no part of it: it stands in assets/appSettings.json. */
export const environment = {
  production: true,
  /** The server whose certificate is checked, and the fingerprint that it must have. */
  baseUrl: 'https://onboarding.example/qova-runtime/publisher',
  FINGER_PRINT: '00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00',
  enableSSL: false,
  imagePath: 'assets/img/',
  phoneNumber: '+97140000000',
  /** Seconds without any sign of the applicant until the session ends. */
  inActiveSessionTime: 900,
  documentFailedAttemptCount: 3,
  /** Megabytes. */
  fileSize: 5,
  signatureSize: 5,
  isOCRCheckNeeded: true,
  /** Inside the phone app; false for an app that stands on a website of its own. */
  appMode: true,
};
