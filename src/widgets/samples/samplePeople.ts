import type { Employee } from '@/core/types'

const firstNames = ['Ana', 'Íñigo', 'Marta', 'Hugo', 'Nadia', 'Iván', 'Zoë', 'Begoña', 'Xavier', 'Lucía']
const lastNames = ['Ruiz', 'Ibáñez', 'Santos', 'Haddad', 'Prieto', 'Duarte', 'Núñez', 'Öztürk', 'García']

/** As many as a large company has, the same ones every time; the first has a name that fits no line. */
export const samplePeople = (count: number): Employee[] =>
  Array.from({ length: count }, (_, index) => {
    const firstName = index ? firstNames[index % 10] : 'María de los Desamparados Montserrat'
    const lastName = index ? lastNames[index % 9] : 'Fernández-Villaverde de Hohenlohe'
    const gender = (['woman', 'man', 'none'] as const)[index % 3]
    return {
      _id: `person-${index}`,
      firstName,
      lastName,
      lastName2: lastNames[(index * 7) % 9],
      corporate_email: index % 4 === 3 ? undefined : `persona.${index}@empresa.example`,
      gender,
      profile_picture: `img/profile/${gender}.svg`,
    }
  })
