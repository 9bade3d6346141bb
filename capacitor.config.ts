import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.quorvelin.employee',
  appName: 'Quorvelin',
  webDir: 'dist',
  plugins: {
    // The backend is another host than the page: its session cookie is kept by the phone, not by the web view.
    CapacitorHttp: { enabled: true },
    CapacitorCookies: { enabled: true },
    // While the app is open it shows notifications itself.
    PushNotifications: { presentationOptions: [] },
    // The page ends below the status bar, which takes the company's colour.
    StatusBar: { overlaysWebView: false, backgroundColor: '#C46300', style: 'DARK' },
    // Only this provider's code goes into the app.
    SocialLogin: { providers: { google: true, facebook: false, apple: false, twitter: false } },
  },
}

export default config
