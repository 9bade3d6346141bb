/** The password of everybody in the sample companies. */
export const samplePassword = 'Mirador-2026'

/** The code that a second factor expects. */
export const secondFactorCode = '246810'

export interface SamplePerson {
  email: string
  password: string
  /** What is worth seeing when this person signs in. */
  expect: string
}

/** People to sign in as; all others of the sample companies can sign in with the same password too. */
export const samplePeople: SamplePerson[] = [
  person('ana.ruiz@miravalle.example', 'employee: requests of every kind, payslips, clocking'),
  person(
    'marta.ibanez@miravalle.example',
    'manager: a team with another below it; works in both companies of the group',
  ),
  person('rosa.camino@miravalle.example', 'human resources: sees and decides for everybody'),
  person('hugo.santos@miravalle.example', 'uses the newer views'),
  person('luis.ortega@miravalle.example', 'leads a team, with the newer views'),
  person('elena.prieto@miravalle.example', `second factor: the code is ${secondFactorCode}`),
  person('nadia.haddad@miravalle.example', 'first day: privacy terms and a new sign-in to acknowledge'),
  person('direccion@miravalle.example', "the company's own user, without an employee record"),
  person('ivan.duarte@miravalle-logistica.example', 'default colour, shifts, hours counted by the server'),
  person('paula.rey@aldebaran.example', 'a company that uses nothing but clocking, with a light colour'),
]

function person(email: string, expect: string): SamplePerson {
  return { email, password: samplePassword, expect }
}
