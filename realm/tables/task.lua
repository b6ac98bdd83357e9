-- What a newcomer is asked to do, one after the other. giver and taker are people of tb_monster. What counts: talk, kill, get, ride or reach,
-- with an id, and count times. Gifts are items.
return {
    [1] = {
        name = "Awake", giver = 2001, taker = 2001, talk = { id = 2001 }, count = 1, experience = 20,
        text = "You slept long. Dawnhaven needs people who can hold a weapon. Can you?",
        done = "Good. Your hands remember more than you do.",
    },
    [2] = {
        name = "Goblins in the field", after = 1, giver = 2001, taker = 2001, kill = { id = 3001 }, count = 3, experience = 60, gifts = { { item = 1, amount = 60 } },
        text = "Goblins are at the turnips again. Three fewer would be a start.",
        done = "The turnips thank you. Take these coins to the smith.",
    },
    [3] = {
        name = "Moonleaf", after = 2, giver = 2001, taker = 2003, get = { id = 5003 }, count = 2, experience = 80, gifts = { { item = 6001 } },
        text = "Up on the plateau grows moonleaf. The stone ring by the path carries you there. Tilda needs two leaves for her horse.",
        done = "He eats again! He would like to go out, you know. Ride him as if he were yours.",
    },
    [4] = {
        name = "To the wood", after = 3, giver = 2003, taker = 2004, reach = { id = 1002 }, count = 1, experience = 80,
        text = "Oswin went to the Greenwood with his cart. He should be back by now.",
        done = "A face without tusks! I thought that I would grow old here.",
    },
    [5] = {
        name = "Old Thornhide", after = 4, giver = 2004, taker = 2004, kill = { id = 3004 }, count = 1, experience = 400, gifts = { { item = 6101 } },
        text = "Behind the gate sleeps Old Thornhide, on the only road home. He does not sleep well.",
        done = "I heard it from here. This cloak of feathers is worth more than my whole cart; the wind on the plateau will know it.",
    },
}
