-- What a newcomer is asked to do, one after the other. giver and taker are people of tb_monster.
-- What counts: kill, get (and hand over), reach (a map), lead (a cart home) or fly (on a map), with an id, and count times; without any of them
-- it is enough to come back. A press on the task leads to what counts, else to the next person, or to a place that where names, in metres, with
-- the direction in which the hero looks there.
-- hint: how it is done, for whoever plays for the first time. gifts are items, without those of other careers; what can be worn is put on at once
-- where nothing is worn yet.
-- mirror: a map that the hero may have for himself meanwhile.
return {
    [1] = {
        name = "Awake", giver = 2001, taker = 2001, experience = 20, gifts = { { item = 5001, amount = 5 } },
        text = "You slept long. Dawnhaven needs people who can hold a weapon. Can you?",
        done = "Good. Your hands remember more than you do. Here, berries for the way.",
    },
    [2] = {
        name = "Turnip thieves", after = 1, giver = 2001, taker = 2001, kill = { id = 3001 }, count = 3,
        hint = "Strike with the large button", experience = 60, gifts = { { item = 1, amount = 60 }, { item = 6101 } },
        text = "Goblins are at the turnips again, south-west of the square. Three fewer would be a start.",
        done = "The turnips thank you. They kept a fox on a rope: she seems to like you better.",
    },
    [3] = {
        name = "Moonleaf", after = 2, giver = 2001, taker = 2003, get = { id = 5003 }, count = 2,
        hint = "The ring of stones carries you up", experience = 80, gifts = { { item = 1, amount = 80 }, { item = 6001 } },
        text = "Moonleaf grows in the meadows and up on the plateau, where the ring of stones carries you. Tilda needs two leaves for a horse.",
        done = "He eats again! He should see the world, and your legs are long enough. Take him.",
    },
    [4] = {
        name = "To the wood", after = 3, giver = 2003, taker = 2004, reach = { id = 1002 }, count = 1,
        hint = "Get on your horse, and go east", experience = 120, gifts = { { item = 6204 } },
        text = "Oswin went to the Greenwood with his cart. He should be back by now. Ride, and see what keeps him.",
        done = "A face without tusks! I thought that I would grow old here. Take this cloak, it is green like everything here.",
    },
    [5] = {
        name = "Old Thornhide", after = 8, giver = 2004, taker = 2004, kill = { id = 3004 }, count = 1, mirror = 1002,
        hint = "Leave red rings before they close", experience = 400, gifts = { { item = 1, amount = 500 }, { item = 6103 } },
        text = "Old Thornhide sleeps behind the gate, and the gate opens for you now. Where a red ring closes, the earth jumps: be elsewhere.",
        done = "I heard it from here! Now be so kind and lead my cart home. I shall walk behind it, far behind.",
    },
    [6] = {
        name = "The cart", after = 5, giver = 2004, taker = 2001, lead = { id = 6103 }, count = 1,
        hint = "It follows you home", experience = 200, gifts = { { item = 6201 } },
        text = "It is a good cart. It rolls after whoever killed something large.",
        done = "The village eats again. These wings hung in my house for forty years. They want to be somewhere high.",
    },
    [7] = {
        name = "From above", after = 6, giver = 2001, taker = 2001, fly = { id = 1001 }, count = 1, where = { map = 1001, x = -21, z = 34, dir = -58 },
        hint = "Press Fly, best up on the plateau", experience = 300, gifts = { { item = 1, amount = 200 }, { item = 6202 }, { item = 6209 } },
        text = "Fly over Dawnhaven once, and tell me how we look from there. The plateau is a good place to begin.",
        done = "You flew like somebody who woke up a moment ago. Dawnhaven is yours to roam now: go where you like.",
    },
    [8] = {
        name = "Loud neighbours", after = 4, giver = 2004, taker = 2004, kill = { id = 3001 }, count = 6,
        hint = "They camp beside the road", experience = 540, gifts = { { item = 5001, amount = 10 } },
        text = "My cart can't leave while goblins drum on both sides of the road. Make it quieter: six fewer. You will need the practice.",
        done = "Hear that? Nothing! Eat something, there is worse than goblins in this wood.",
    },

    -- Nobody has to do these.
    [9] = {
        name = "A weapon of one's own", after = 2, giver = 2002, taker = 2002, get = { id = 1 }, count = 120,
        hint = "Goblins have coins", experience = 40, gifts = { { item = 101011001 }, { item = 102011001 }, { item = 103011001 } },
        text = "You want to fight with that? Bring me 120 coins, and I will make you something better.",
        done = "Fresh from the bench. Hold it at the other end.",
    },
    [10] = {
        name = "Fangs", after = 5, giver = 2002, taker = 2002, get = { id = 5002 }, count = 3,
        hint = "Wolves live in the Greenwood", experience = 120, gifts = { { item = 6205 } },
        text = "Nothing polishes like the fang of a wolf. Three of them, and your head gets a roof.",
        done = "Look how it shines! Now wear it, before I want it back.",
    },
    [11] = {
        name = "Something warm", after = 5, giver = 2003, taker = 2003, get = { id = 101011003 }, count = 1,
        hint = "Old Thornhide has a heart", experience = 200, gifts = { { item = 6003 } },
        text = "There is an egg in the hay, and it is not from a hen. It wants to lie beside something large and warm.",
        done = "He is grey already, and he has just hatched! Two can sit on him. Take him out, he eats the hay.",
    },
    [12] = {
        name = "Light for the old", after = 7, giver = 2001, taker = 2001, get = { id = 5003 }, count = 4,
        hint = "Moonleaf grows where it is quiet", experience = 200, gifts = { { item = 6102 } },
        text = "I can't see my own feet in the evening. Four moonleaves would call a little spirit.",
        done = "Two have come! Keep one. It fetches what lies around.",
    },
    [13] = {
        name = "Shares in a cart", after = 6, giver = 2004, taker = 2004, get = { id = 1 }, count = 400,
        hint = "Chests and goblins have coins", experience = 200, gifts = { { item = 6210 } },
        text = "My next journey needs 400 coins. Who gives them to me gets the boots in which I ran from the goblins.",
        done = "You will not regret it. I never do. The boots are fast, I can tell.",
    },
    [14] = {
        name = "The disc", after = 13, giver = 2004, taker = 2004, get = { id = 1 }, count = 800,
        hint = "Chests and goblins have coins", experience = 300, gifts = { { item = 6002 } },
        text = "I have bought a plate that floats. Nobody eats from it. Pay what I paid, 800 coins, and sit on it.",
        done = "A bargain, for one of us. Hold on to the rim.",
    },
}
