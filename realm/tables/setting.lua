-- How combat numbers look. One entry for each source: others, me, critical, pet, finishing blow, boss, my healing, the rest.
return {
    spriteMaxNubmer = { 20 },
    spriteSpecialType = { "hword", "hword", "cword", "dword", "eword", "fword", "gword", "hword" },
    spritePreType = { "aword", "bword", "cword", "dword", "eword", "fword", "gword", "hword" },
    spriteAttType = { "a", "b", "c", "d", "e", "f", "g", "h" },
    spriteAddType = { "a+", "b+", "c+", "d+", "e+", "f+", "g+", "h+" },
    spriteCutType = { "a-", "b-", "c-", "d-", "e-", "f-", "g-", "h-" },
    spriteSpecialWidth = { 124, 124, 184, 84, 144, 104, 104, 124 },
    spritePreWidth = { 84, 84, 184, 84, 144, 104, 104, 124 },
    spriteAttWidth = { 24, 24, 24, 24, 24, 24, 24, 24 },
    spriteSpecialOffset = { 4, 4, 4, 4, 4, 4, 4, 4 },
    getNumType = {},
    getTextSource = {},
    getTextOrInjury = {},
}
