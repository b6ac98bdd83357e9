-- How far two things are from each other on the ground, in map units.
return function(one, other)
    local a, b = one.currentPoint, other.currentPoint
    return math.sqrt((a.x - b.x) ^ 2 + (a.z - b.z) ^ 2)
end
