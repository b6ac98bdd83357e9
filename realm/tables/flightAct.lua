-- Parts of a flight. vKeys say how high and hKeys how far ahead one is after some seconds, in tens of metres. The stick turns whoever flies.
-- bNextFlight: the button begins the next step after nextFlightStartTime. endIdx: what follows while the ground is still below.
local spring, soar = 111, 112 -- what the body does

return {
    -- up and forwards
    [1] = {
        time = 2.6, nextFlightStartTime = 1, bNextFlight = 1, canJoyMove = 1, endIdx = 3,
        action = { { actionId = spring, actionStartTime = 0 }, { actionId = soar, actionStartTime = 0.15 } },
        vKeys = { { time = 0, value = 0, inTangent = 0, outTangent = 0.7 }, { time = 1.4, value = 0.5, inTangent = 0.05, outTangent = 0.05 }, { time = 2.6, value = 0.45, inTangent = -0.1, outTangent = -0.1 } },
        hKeys = { { time = 0, value = 0, inTangent = 0.3, outTangent = 0.3 }, { time = 2.6, value = 2, inTangent = 0.85, outTangent = 0.85 } },
    },
    -- once more, with the wings
    [2] = {
        time = 2.4, canJoyMove = 1, endIdx = 3,
        action = { { actionId = soar, actionStartTime = 0 } },
        vKeys = { { time = 0, value = 0, inTangent = 0, outTangent = 0.5 }, { time = 1.2, value = 0.3, inTangent = 0, outTangent = 0 }, { time = 2.4, value = 0.2, inTangent = -0.15, outTangent = -0.15 } },
        hKeys = { { time = 0, value = 0, inTangent = 0.85, outTangent = 0.85 }, { time = 2.4, value = 2.1, inTangent = 0.85, outTangent = 0.85 } },
    },
    -- down, until the ground is there
    [3] = {
        time = 8, canJoyMove = 1, endIdx = 3,
        action = { { actionId = soar, actionStartTime = 0 } },
        vKeys = { { time = 0, value = 0, inTangent = -0.12, outTangent = -0.12 }, { time = 8, value = -2.8, inTangent = -0.45, outTangent = -0.45 } },
        hKeys = { { time = 0, value = 0, inTangent = 0.85, outTangent = 0.85 }, { time = 8, value = 5, inTangent = 0.5, outTangent = 0.5 } },
    },
}
