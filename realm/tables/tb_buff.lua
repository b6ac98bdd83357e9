-- What holds somebody for a while. "effect" is a row of playerHanger. Only the server reads: harm and cure, in percent of the life a second;
-- slow, in percent of the speed; guard, in percent of the harm that it keeps away.
return {
    [401] = { name = "Fear", kongju = 1, kongjuSpeed = 200, noAttack = 1, show_sort = 1, effect = "fear", effectShowEveryOne = 1 },
    [402] = { name = "Goblin curse", bianxing = 1, bianxingFile = "goblin", bianxingModel = "goblin", noAttack = 1, slow = 40, never_shield = 1, show_sort = 2 },
    [403] = { name = "Thrown up", blowFly = 1, noMove = 1, noAttack = 1, showHurt = 1, show_sort = 3 },
    [404] = { name = "Stunned", noMove = 1, noAttack = 1, showHurt = 1, show_sort = 4, effect = "stunned", effectShowEveryOne = 1 },
    [405] = { name = "Caught", noMove = 1, show_sort = 5, effect = "caught", effectShowEveryOne = 1 },
    [406] = { name = "Frozen feet", slow = 50, show_sort = 6, effect = "frozen", effectShowEveryOne = 1 },
    [407] = { name = "Spring of life", cure = 3, show_sort = 7 },
    [408] = { name = "On fire", harm = 2, show_sort = 8, effect = "burning", effectShowEveryOne = 1 },
    [409] = { name = "Circling blades", guard = 40, show_sort = 9 },
}
