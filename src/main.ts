import { IonicVue } from '@ionic/vue'
import '@ionic/vue/css/core.css'
import '@ionic/vue/css/normalize.css'
import '@ionic/vue/css/structure.css'
import '@ionic/vue/css/typography.css'
import '@ionic/vue/css/padding.css'
import '@ionic/vue/css/text-alignment.css'
import { createApp } from 'vue'
import './core/pageRelease'
import { startTheme } from './core/theme'
import { startTranslators } from './l10n/translator'
import { isAndroid, isIOS } from './platform/device'
import { letNullArrive } from './platform/nativeAnswers'
import App from './shell/App.vue'
import { createAppRouter } from './shell/router'
import './shell/app.css'

letNullArrive()
startTheme()

const router = createAppRouter()
/** While developing, `?samples` in the address shows every widget in place of the app. */
const showsSamples =
  import.meta.env.MODE !== 'production' && new URLSearchParams(location.search).has('samples')
const app = createApp(showsSamples ? (await import('./widgets/samples/SamplesApp.vue')).default : App)
  // The back swipe would leave a request half written.
  .use(IonicVue, {
    mode: isIOS() ? 'ios' : 'md',
    swipeBackEnabled: false,
    hardwareBackButton: isAndroid(),
    innerHTMLTemplatesEnabled: false,
    animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
  })
  .use(router)

// Without texts the first screen would flash its keys.
await startTranslators().catch((error) => console.error('The texts could not be loaded', error))
await router.isReady()
app.mount('#app')
