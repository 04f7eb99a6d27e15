import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.velnora.app',
  appName: 'Velnora',
  webDir: 'dist',
  // Android 15 draws an app under the system's bars, which older web views cannot tell the page.
  android: { adjustMarginsForEdgeToEdge: 'auto' },
  plugins: {
    // The launch screen stays until the first page stands.
    SplashScreen: { launchAutoHide: false, backgroundColor: '#ffca28' },
    // Calls go out natively, so the platform server needs no cross-origin rules for the app.
    CapacitorHttp: { enabled: true },
  },
}

export default config
