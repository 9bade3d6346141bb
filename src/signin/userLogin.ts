import { reactive } from 'vue'

export interface Credentials {
  email: string
  password: string
}

/** What the fields of a sign-in screen hold. */
export interface UserLogin {
  email: string | null
  password: string | null
}

/** Shared by the two steps of the sign-in and never stored. The address outlives a session, the password does not. */
export const userLogin = reactive<UserLogin>({ email: null, password: null })

export const isEmailAddress = (text: string | null): boolean => /^[^\s@]+@[^\s@]+$/.test(text?.trim() ?? '')
