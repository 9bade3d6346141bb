import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { standInBackend } from './backend/vitePlugin.ts'
import { splitIonic } from './scripts/splitIonic.ts'

export default defineConfig({
  base: './',
  plugins: [vue(), splitIonic(), standInBackend()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 1500,
    rolldownOptions: {
      // Ionic's components do nothing until they are defined, so those that no screen uses can stay out.
      treeshake: { moduleSideEffects: (id) => !id.includes('@ionic/core/components') },
    },
  },
})
