-- Villagers whom the server leads around, so that a player alone still meets life. They look like players' heroes.
return {
    { name = "Bram", map = 1001, career = 1, sex = 1, level = 12, speed = 260 },
    { name = "Ilsa", map = 1001, career = 3, sex = 2, level = 9, speed = 300 },
    { name = "Corvin", map = 1001, career = 2, sex = 1, level = 15, speed = 280 },
    { name = "Mirelle", map = 1001, career = 2, sex = 2, level = 7, speed = 340 },
    { name = "Torren", map = 1002, career = 3, sex = 1, level = 11, speed = 320 },
}
