import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

export default ts.config(
  { ignores: ['dist/**', 'android/**', 'ios/**', 'node_modules/**'] },
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      // The compiler knows every name already.
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      // Ionic's components take native slots.
      'vue/no-deprecated-slot-attribute': 'off',
      // What is optional says so in its type.
      'vue/require-default-prop': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    // Only src/platform talks to the phone's plug-ins, so that a scripted phone can stand in for them.
    files: ['src/**/*.{ts,vue}'],
    ignores: ['src/platform/**'],
    rules: { 'no-restricted-imports': ['error', { patterns: ['@capacitor/*', '@capgo/*', '@aparajita/*'] }] },
  },
  {
    // The oldest web views lack these, which no test in today's Chromium tells.
    files: ['src/**/*.{ts,vue}'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...['checkVisibility', 'toReversed', 'toSorted', 'toSpliced', 'with'].map((property) => ({
          property,
        })),
      ],
    },
  },
  {
    // The engine also runs in the backend: plain functions on plain data.
    files: ['src/quadrant/**/*.ts'],
    ignores: ['src/quadrant/**/*.test.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: ['vue', '@ionic/*', '@/platform/*', '@/shell/*', '@/widgets/*'] },
      ],
    },
  },
  prettier,
)
