-- Chooses a room for a game that a script draws. The room's own settings must have `minMoney`, the least money that a player needs. The
-- program runs this file again whenever it gets rooms of such a game.

ThemeInfoManager = {}

-- Returns the most expensive room that the player can afford and that isn't full, or nil if there is none.
function ThemeInfoManager:Best(themes, money)
    local best
    for _, theme in ipairs(themes or {}) do
        local gate = theme.customStatus.minMoney
        if gate <= money and theme.numPlayers < theme.maxPlayers and (not best or gate > best.customStatus.minMoney) then best = theme end
    end
    return best
end

function ThemeInfoManager:Cheapest(themes)
    local cheapest
    for _, theme in ipairs(themes or {}) do
        if not cheapest or theme.customStatus.minMoney < cheapest.customStatus.minMoney then cheapest = theme end
    end
    return cheapest
end
