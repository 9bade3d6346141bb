/*
 * Starts the development server and lists the sample sign-ins. Packages are installed before Vite
 * is imported, and the people are read through the running server.
 */
import { installPackages, projectFolder } from './install.mjs'

installPackages()

// Only now are there packages to load.
const { createServer } = await import('vite')
const server = await createServer({ root: projectFolder })
await server.listen()
/**
 * Vite transforms this TypeScript module on request, so it needs no build step.
 */
const { samplePeople } = await server.ssrLoadModule('/backend/sample/samplePeople.ts')

const width = Math.max(...samplePeople.map(({ email }) => email.length))
console.log('\nThe app, together with its stand-in backend:')
server.printUrls()
console.log(`\nSign in as one of these, with the password ${samplePeople[0].password}`)
for (const { email, expect } of samplePeople) console.log(`  ${email.padEnd(width)}  ${expect}`)
console.log('\nThe address chooses the layout: tabs, or the side menu of Android with ?platform=android')
console.log('Ctrl+C ends it.\n')
