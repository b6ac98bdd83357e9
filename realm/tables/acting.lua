-- Scenes that play while the player only looks on; scripts/acting_lua holds one script for each. endPos: the map and the place where the hero
-- stands afterwards. preLoad: bundles (type 1) that have to be there when it begins. first: each hero sees it once, when he first comes there.
return {
    [1] = { first = 1, sendType = 0, endPos = { 1001, 0, 0, -460 }, preLoad = { { type = 1, resName = "/model/fox" } } },
}
