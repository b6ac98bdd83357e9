-- What a newcomer is asked to do, one after the other. giver and taker are people of tb_monster. What counts: kill, get or reach (a map), with an
-- id, and count times; without any of them it is enough to come back. Gifts are items.
-- mirror: a map that the hero may have for himself meanwhile.
return {
    [1] = {
        name = "Awake", giver = 2001, taker = 2001, experience = 20,
        text = "You slept long. Dawnhaven needs people who can hold a weapon. Can you?",
        done = "Good. Your hands remember more than you do.",
    },
    [2] = {
        name = "Goblins in the field", after = 1, giver = 2001, taker = 2001, kill = { id = 3001 }, count = 3, experience = 60, gifts = { { item = 1, amount = 60 } },
        text = "Goblins are at the turnips again. Three fewer would be a start.",
        done = "The turnips thank you. Take these coins to the smith.",
    },
    [3] = {
        name = "Moonleaf", after = 2, giver = 2001, taker = 2003, get = { id = 5003 }, count = 2, experience = 80, gifts = { { item = 1, amount = 80 } },
        text = "Up on the plateau grows moonleaf. The stone ring by the path carries you there. Tilda needs two leaves for her horse.",
        done = "He eats again! Take this, and come by when you need a friend with four legs.",
    },
    [4] = {
        name = "To the wood", after = 3, giver = 2003, taker = 2004, reach = { id = 1002 }, count = 1, experience = 80,
        text = "Oswin went to the Greenwood with his cart. He should be back by now.",
        done = "A face without tusks! I thought that I would grow old here.",
    },
    [5] = {
        name = "Old Thornhide", after = 4, giver = 2004, taker = 2004, kill = { id = 3004 }, count = 1, mirror = 1002, experience = 400, gifts = { { item = 1, amount = 500 } },
        text = "Behind the gate sleeps Old Thornhide, on the only road home. He does not sleep well.",
        done = "I heard it from here. Half of what I earned this summer is yours.",
    },
}
