-- What a newcomer is asked to do, one after the other. giver and taker are people of tb_monster.
-- What counts: kill, get, reach (a map), lead (a cart home) or fly (on a map), with an id, and count times; without any of them it is enough to
-- come back. A press on the task leads to what counts, else to the next person, or to a place that where names, in metres.
-- hint: how it is done, for whoever plays for the first time. gifts are items; what can be worn is put on at once where nothing is worn yet.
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
        done = "He eats again! He should see the world, and you have long legs enough. Take him.",
    },
    [4] = {
        name = "To the wood", after = 3, giver = 2003, taker = 2004, reach = { id = 1002 }, count = 1,
        hint = "Get on your horse, and go east", experience = 120, gifts = { { item = 6204 } },
        text = "Oswin went to the Greenwood with his cart. He should be back by now. Ride, and see what keeps him.",
        done = "A face without tusks! I thought that I would grow old here. Take this cloak, it is green like all here.",
    },
    [5] = {
        name = "Old Thornhide", after = 4, giver = 2004, taker = 2004, kill = { id = 3004 }, count = 1, mirror = 1002,
        hint = "Stay out of the red rings", experience = 400, gifts = { { item = 1, amount = 500 }, { item = 6103 } },
        text = "Old Thornhide sleeps behind the gate, and the gate opens for those who mean it. Grow strong at the goblins' camps first.",
        done = "I heard it from here! Now be so kind and lead my cart home. I shall walk behind it, far behind.",
    },
    [6] = {
        name = "The cart", after = 5, giver = 2004, taker = 2001, lead = { id = 6103 }, count = 1,
        hint = "It follows you home", experience = 200, gifts = { { item = 6201 } },
        text = "It is a good cart. It rolls after whoever killed something large.",
        done = "The village eats again. These wings hung in my house for forty years. They want to be somewhere high.",
    },
    [7] = {
        name = "From above", after = 6, giver = 2001, taker = 2001, fly = { id = 1001 }, count = 1, where = { map = 1001, x = -22, z = 35 },
        hint = "Press Fly up there, facing the village", experience = 300, gifts = { { item = 1, amount = 200 }, { item = 6202 } },
        text = "Climb the plateau, and come down to the square without a single step.",
        done = "You flew like somebody who woke up a moment ago. Welcome to Dawnhaven.",
    },
}
