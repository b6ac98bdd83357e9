-- later(seconds, f) calls f once, after that time.
return function(seconds, f)
    local count
    count = function(passed)
        seconds = seconds - passed
        if seconds <= 0 then
            UpdateBeat:Remove(count)
            f()
        end
    end
    UpdateBeat:Add(count)
end
