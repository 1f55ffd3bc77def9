-- Chooses among the rooms of a game that scripts play, by the `minMoney` of their custom setting. The program runs it with each list.

ThemeInfoManager = {}

-- The dearest room that the player can afford, and that isn't full; nil when there is none.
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
