-- How cloaks look: illusion is a row of playerHanger.
return {
    [6203] = { illusion = 6203 },
    [6204] = { illusion = 6204 },
}
