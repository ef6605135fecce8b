/** The tests of talent identification: the section is done, and sports are ranked, when all five have a result. */
export const COG_CORE_TESTS = ['C05', 'C08', 'C14', 'C15', 'C16'] as const
