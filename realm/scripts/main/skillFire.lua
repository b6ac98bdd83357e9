-- Fire that rises in a round button with the anger. A mask hides what it has not reached yet.

-- Masks are made of a piece that is ten units wide. This one stands before all flames.
local piece, near = 10, -100

-- The button has a panel of its own at `place`; what shall stand above the fire lies in another one. Returns a function that hears how
-- high the fire stands, from 0 to 1.
return function(place, button, x, y, size)
    local fire = UICreate.createUIEffect(place, nil, nil, x, y)
    fire:setSacle(size / 2, size / 2, size / 2)
    -- Just above the button. What is hidden is passed over, so this is said again when the fire is lit.
    local function lift()
        LuaUtil.AddOrResert(fire.mainContent, 1, -1, true)
    end
    fire:addLuaLoadedCallBack({}, lift)
    fire:setUrl("/effects/fury", "fury")
    local mask = UICreate.createMask(place, x, y, 0, 0, 0)
    mask:SetRenderQueue(button.txt, 0)

    return function(part)
        if fire.isActive ~= (part > 0) then
            fire:setEnable(part > 0)
            lift()
        end
        -- The tips of the flames reach beyond the button.
        local hidden = (1 - part) * size * 1.4
        mask:SetDimensions(size * 2 / piece, hidden / piece)
        mask:setLocation(x, y + size * 0.9 - hidden / 2, near)
    end
end
