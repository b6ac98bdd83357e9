-- What heroes are, and what they learn on which level. Rows: 1 knight, 2 mage, 3 archer, as scripts/main/heroes.lua names them.
return {
    {
        speed = 480,
        clothes = { 6301, 6302 }, -- he and she
        life = 420, life_level = 62,
        magic = 90, magic_level = 8,
        attack = 34, attack_level = 7,
        defence = 14, defence_level = 3,
        skills = { { id = 110, level = 1 }, { id = 100, level = 1 }, { id = 111, level = 1 }, { id = 112, level = 2 }, { id = 113, level = 3 }, { id = 114, level = 4 } },
    },
    {
        speed = 460,
        clothes = { 6303, 6304 }, -- he and she
        life = 320, life_level = 44,
        magic = 150, magic_level = 15,
        attack = 42, attack_level = 9,
        defence = 8, defence_level = 2,
        skills = { { id = 120, level = 1 }, { id = 100, level = 1 }, { id = 121, level = 1 }, { id = 122, level = 2 }, { id = 123, level = 3 }, { id = 124, level = 4 } },
    },
    {
        speed = 500,
        clothes = { 6305, 6306 }, -- he and she
        life = 350, life_level = 50,
        magic = 110, magic_level = 11,
        attack = 38, attack_level = 8,
        defence = 10, defence_level = 2,
        skills = { { id = 130, level = 1 }, { id = 100, level = 1 }, { id = 131, level = 1 }, { id = 132, level = 2 }, { id = 133, level = 3 }, { id = 134, level = 4 } },
    },
}
