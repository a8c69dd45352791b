/** By calendar years alone, as the server counts. */
export const calculateAge = (birthday: number) => new Date().getFullYear() - new Date(birthday).getFullYear()
