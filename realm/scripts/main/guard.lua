-- guard(f, ...) calls f and answers what it answers. An error ends only f: the log names it with its line, and the answer is nil.
local later = require "later"

return function(f, ...)
    local fine, result = xpcall(f, debug.traceback, ...)
    if fine then
        return result
    end
    -- The framework logs what fails in a frame.
    later(0, function() error(result, 0) end)
end
