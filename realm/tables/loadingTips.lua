-- Shown while a map loads.
return {
    tips = {
        "Who rests at a fire gets up with more strength.",
        "Goblins count their own, but never behind them.",
        "A staff lights the way, if you ask it nicely.",
        "Turn a hero with your finger to see his back.",
        "Merchants remember who greets them.",
        "On a keyboard W, A, S and D walk, and the space bar strikes.",
    },
}
