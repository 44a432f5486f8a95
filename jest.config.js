module.exports = {
  preset: 'jest-expo/android',
  testMatch: ['<rootDir>/{src,backend,scripts,bench}/**/*.test.{ts,tsx}'],
  setupFiles: ['<rootDir>/jest.setup.ts'],
}
