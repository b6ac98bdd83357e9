-- How combat numbers look. One entry for each source: others, me, critical, pet, finishing blow, boss, my healing, the rest.
-- A word that stands alone has a source above 100: dodged, blocked, jumped aside, petrified, frozen, immune, none, a pet's help.
return {
    spriteMaxNubmer = { 20 },
    spriteSpecialType = { "dodge", "block", "dodge", "stone", "frozen", "immune", "gword", "dword" },
    spritePreType = { "aword", "bword", "cword", "dword", "eword", "fword", "gword", "hword" },
    spriteAttType = { "a", "b", "c", "d", "e", "f", "g", "h" },
    spriteAddType = { "a+", "b+", "c+", "d+", "e+", "f+", "g+", "h+" },
    spriteCutType = { "a-", "b-", "c-", "d-", "e-", "f-", "g-", "h-" },
    spriteSpecialWidth = { 126, 154, 126, 170, 134, 162, 92, 68 },
    spritePreWidth = { 70, 72, 186, 78, 150, 114, 102, 126 },
    spriteAttWidth = { 22, 24, 30, 24, 28, 24, 24, 24 },
    spriteSpecialOffset = { 4, 4, 4, 4, 4, 4, 4, 4 },
    getNumType = {},
    getTextSource = {},
    getTextOrInjury = {},
}
