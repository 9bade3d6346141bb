/** Who works where. To add somebody, add a line: records, documents and clockings follow from it. */
export interface Member {
  /**
   * Not unique on the roster: marta.ibanez appears with the same address in miravalle and in
   * logistica. It takes company and address together to point to one record.
   */
  email: string
  company: CompanyKey
  firstName: string
  lastName: string
  /**
   * Undefined for people with one surname, such as Haddad or Benali.
   */
  lastName2?: string
  gender?: 'man' | 'woman' | 'none'
  /**
   * The wording matters in one place: pastRequests compares it with 'Consejera' letter by letter.
   */
  job: string
  /**
   * A key of teams under the same company. It is missing for those at the top, such as
   * gonzalo.arrieta or ernesto.lara. pastRequests reads the leader of the team without a check, so
   * a miravalle team that is not listed in teams would make it throw.
   */
  team?: string
  /**
   * Comes from the set of logins below and not from the person's line.
   */
  isHumanResources?: boolean
  /**
   * Someone who has left stays on the roster and still gets an employee record; pastRequests skips
   * them.
   */
  hasLeft?: boolean
}

/**
 * A new key needs an entry in domains, lines and teams, since each is a Record over this type and
 * does not compile without it.
 */
export type CompanyKey = 'miravalle' | 'logistica' | 'aldebaran' | 'belmonte'

/**
 * One person in short form, read by position in memberOf. Both surnames share one string with a
 * bar between them, because a surname may itself contain spaces, as in 'Fernández de
 * Córdoba|Rodríguez de la Fuente'.
 */
type Line = [
  login: string,
  firstName: string,
  surnames: string,
  gender: Member['gender'],
  job: string,
  team?: string,
]

/**
 * Used by emailOf while this module is still loading, so it has to stand above roster and
 * forgetfulPeople.
 */
const domains: Record<CompanyKey, string> = {
  miravalle: 'miravalle.example',
  logistica: 'miravalle-logistica.example',
  aldebaran: 'aldebaran.example',
  belmonte: 'belmonte.example',
}

/**
 * The order here is the order of the roster. A login becomes the address, so it must be unique
 * within its company, and it must match the spelling in teams, humanResources, left and any sample
 * that names the person.
 */
const lines: Record<CompanyKey, Line[]> = {
  miravalle: [
    ['gonzalo.arrieta', 'Gonzalo', 'Arrieta|Mendizábal', 'man', 'Director general'],
    ['marta.ibanez', 'Marta', 'Ibáñez|Cordero', 'woman', 'Jefa de producción', 'direccion'],
    ['rosa.camino', 'Rosa', 'Camino|Villar', 'woman', 'Responsable de Recursos Humanos', 'direccion'],
    ['tomas.quiroga', 'Tomás', 'Quiroga|Pena', 'man', 'Director comercial', 'direccion'],
    ['begona.etxeberria', 'Begoña', 'Etxeberria|Goikoetxea', 'woman', 'Directora financiera', 'direccion'],
    ['ana.ruiz', 'Ana', 'Ruiz|Gil', 'woman', 'Técnica de calidad', 'calidad'],
    ['hugo.santos', 'Hugo', 'Santos|Bravo', 'man', 'Técnico de mantenimiento', 'produccion'],
    ['elena.prieto', 'Elena', 'Prieto|Lozano', 'woman', 'Contable', 'administracion'],
    ['nadia.haddad', 'Nadia', 'Haddad', 'woman', 'Auxiliar de laboratorio', 'calidad'],
    ['luis.ortega', 'Luis', 'Ortega|Peñalver', 'man', 'Responsable de calidad', 'produccion'],
    [
      'maria.fernandez',
      'María del Carmen',
      'Fernández de Córdoba|Rodríguez de la Fuente',
      'woman',
      'Operaria de envasado',
      'produccion',
    ],
    [
      'francisco.gutierrez',
      'Francisco Javier',
      'Gutiérrez-Solana|Martínez de Irujo',
      'man',
      'Operario de línea',
      'produccion',
    ],
    ['lucia.vidal', 'Lucía', 'Vidal|Serra', 'woman', 'Operaria de línea', 'produccion'],
    ['omar.benali', 'Omar', 'Benali', 'man', 'Operario de línea', 'produccion'],
    ['carmen.soto', 'Carmen', 'Soto|Nieto', 'woman', 'Encargada de turno', 'produccion'],
    ['javier.moreno', 'Javier', 'Moreno|Cano', 'man', 'Operario de envasado', 'produccion'],
    ['sofia.delgado', 'Sofía', 'Delgado|Marín', 'woman', 'Analista de laboratorio', 'calidad'],
    ['andres.pascual', 'Andrés', 'Pascual|Rubio', 'man', 'Inspector de calidad', 'calidad'],
    ['irene.castro', 'Irene', 'Castro|Vega', 'woman', 'Microbióloga', 'calidad'],
    ['pablo.herrero', 'Pablo', 'Herrero|Díez', 'man', 'Comercial', 'comercial'],
    ['laura.navarro', 'Laura', 'Navarro|Crespo', 'woman', 'Comercial', 'comercial'],
    ['diego.romero', 'Diego', 'Romero|Salas', 'man', 'Comercial', 'comercial'],
    ['ines.carvalho', 'Inês', 'Carvalho|da Silva', 'woman', 'Exportación', 'comercial'],
    ['alba.molina', 'Alba', 'Molina|Reyes', 'woman', 'Marketing', 'comercial'],
    ['sergio.blanco', 'Sergio', 'Blanco|Otero', 'man', 'Atención al cliente', 'comercial'],
    ['teresa.aguilar', 'Teresa', 'Aguilar|Campos', 'woman', 'Administrativa', 'administracion'],
    ['raul.jimenez', 'Raúl', 'Jiménez|Parra', 'man', 'Informático', 'administracion'],
    ['noa.lema', 'Noa', 'Lema|Souto', 'none', 'Diseño', 'comercial'],
    ['victor.pena', 'Víctor', 'Peña|Arias', 'man', 'Tesorería', 'administracion'],
    ['claudia.ferrer', 'Clàudia', 'Ferrer|Puig', 'woman', 'Técnica de selección', 'personas'],
    ['manuel.leon', 'Manuel', 'León|Bermejo', 'man', 'Técnico de nóminas', 'personas'],
    ['julia.campos', 'Julia', 'Campos|Rivas', 'woman', 'Operaria de envasado', 'produccion'],
    ['marc.roca', 'Marc', 'Roca|Vila', 'man', 'Operario de envasado', 'produccion'],
    ['isabel.montero', 'Isabel', 'Montero|Gallardo', 'woman', 'Operaria de línea', 'produccion'],
  ],
  logistica: [
    ['ivan.duarte', 'Iván', 'Duarte|Molero', 'man', 'Mozo de almacén', 'almacen'],
    ['cristina.bosch', 'Cristina', 'Bosch|Llorens', 'woman', 'Jefa de almacén', 'transporte'],
    ['ernesto.lara', 'Ernesto', 'Lara|Fuentes', 'man', 'Jefe de tráfico'],
    ['adela.pozo', 'Adela', 'Pozo|Hierro', 'woman', 'Conductora', 'transporte'],
    ['mihai.popescu', 'Mihai', 'Popescu', 'man', 'Conductor', 'transporte'],
    ['yolanda.saez', 'Yolanda', 'Sáez|Bueno', 'woman', 'Carretillera', 'almacen'],
    ['ruben.gallego', 'Rubén', 'Gallego|Toro', 'man', 'Mozo de almacén', 'almacen'],
    ['fatima.zahra', 'Fátima', 'Zahra|El Idrissi', 'woman', 'Preparadora de pedidos', 'almacen'],
    ['joaquin.barrios', 'Joaquín', 'Barrios|Luna', 'man', 'Preparador de pedidos', 'almacen'],
    ['nuria.pla', 'Núria', 'Pla|Soler', 'woman', 'Administrativa', 'transporte'],
  ],
  aldebaran: [
    ['paula.rey', 'Paula', 'Rey|Souto', 'woman', 'Panadera', 'obrador'],
    ['ramon.freire', 'Ramón', 'Freire|Lago', 'man', 'Maestro panadero'],
    ['uxia.varela', 'Uxía', 'Varela|Castro', 'woman', 'Dependienta', 'obrador'],
    ['brais.outeiro', 'Brais', 'Outeiro|Gil', 'man', 'Repartidor', 'obrador'],
  ],
  belmonte: [
    ['nieves.pardo', 'Nieves', 'Pardo|Lucas', 'woman', 'Chapista', 'taller'],
    ['oscar.belmonte', 'Óscar', 'Belmonte|Cid', 'man', 'Gerente'],
    ['amadou.diallo', 'Amadou', 'Diallo', 'man', 'Mecánico', 'taller'],
  ],
}

/** Teams and who leads them, by the leader's login. Leaders belong to teams themselves, which makes the levels. */
export const teams: Record<CompanyKey, Record<string, { name: string; leader: string }>> = {
  miravalle: {
    direccion: { name: 'Dirección', leader: 'gonzalo.arrieta' },
    produccion: { name: 'Producción', leader: 'marta.ibanez' },
    calidad: { name: 'Calidad', leader: 'luis.ortega' },
    comercial: { name: 'Comercial', leader: 'tomas.quiroga' },
    administracion: { name: 'Administración', leader: 'begona.etxeberria' },
    personas: { name: 'Recursos Humanos', leader: 'rosa.camino' },
  },
  logistica: {
    transporte: { name: 'Transporte', leader: 'ernesto.lara' },
    almacen: { name: 'Almacén', leader: 'cristina.bosch' },
  },
  aldebaran: { obrador: { name: 'Obrador y tienda', leader: 'ramon.freire' } },
  belmonte: { taller: { name: 'Taller', leader: 'oscar.belmonte' } },
}

/**
 * Matched by login without the company: the same login in a second company would be marked too.
 * Like left, this set must be filled before roster is built, because memberOf reads both at that
 * moment.
 */
const humanResources = new Set(['rosa.camino', 'manuel.leon'])
const left = new Set(['isabel.montero'])

/** The manager also has a record in the company next door, under the same address. */
const inBothCompanies: Member = {
  email: 'marta.ibanez@miravalle.example',
  company: 'logistica',
  firstName: 'Marta',
  lastName: 'Ibáñez',
  lastName2: 'Cordero',
  gender: 'woman',
  job: 'Consejera',
}

/**
 * Object.entries types its keys as plain strings, hence the cast back to CompanyKey. The extra
 * record comes last, so a search that stops at the first match by address finds Marta in
 * miravalle, as head of production, before her entry in logistica.
 */
export const roster: Member[] = [
  ...Object.entries(lines).flatMap(([company, people]) =>
    people.map((line) => memberOf(company as CompanyKey, line)),
  ),
  inBothCompanies,
]

/** The days on which they did not clock are proposed to them. */
export const forgetfulPeople = [emailOf('miravalle', 'hugo.santos'), emailOf('logistica', 'ivan.duarte')]

export function emailOf(company: CompanyKey, login: string): string {
  return `${login}@${domains[company]}`
}

function memberOf(company: CompanyKey, [login, firstName, surnames, gender, job, team]: Line): Member {
  // Without a bar the split gives one part, and lastName2 is undefined.
  const [lastName, lastName2] = surnames.split('|')
  return {
    email: emailOf(company, login),
    company,
    firstName,
    lastName,
    lastName2,
    gender,
    job,
    team,
    isHumanResources: humanResources.has(login),
    hasLeft: left.has(login),
  }
}
