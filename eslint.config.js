import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import ts from 'typescript-eslint'
import prettier from '@vue/eslint-config-prettier/skip-formatting'

/** Which folders a folder may import from: area → controls → shell → platform. */
const areas = [
  'workbench',
  'customers',
  'orders',
  'teaching',
  'approvals',
  'aftersale',
  'finance',
  'homeschool',
  'stock',
  'reports',
  'legacy',
  'pay',
  'marketing',
]
const forbid = (files, group, message) => ({
  files: files.map((folder) => `src/${folder}/**`),
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message }] }] },
})
const inside = areas.map((area) => `@/${area}/**`)

export default defineConfig([
  globalIgnores(['dist', 'android', 'ios']),
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  prettier,
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      'no-undef': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/component-name-in-template-casing': ['error', 'PascalCase'],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  forbid(['platform'], ['@/*', '!@/platform'], 'platform/ knows nothing of the app above it.'),
  forbid(
    ['controls', 'shell'],
    [...areas.map((area) => `@/${area}`), ...inside],
    'Areas stand on this, not the other way round.',
  ),
  ...areas.map((area) =>
    forbid(
      [area],
      inside.filter((pattern) => !pattern.startsWith(`@/${area}/`)),
      'Take from another area only what its index.ts offers.',
    ),
  ),
  { files: ['src/shell/pageTable.ts'], rules: { 'no-restricted-imports': 'off' } },
])
