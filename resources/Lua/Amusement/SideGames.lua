-- Returns the list of side games. To open one, download its `files`, if it has any, and send its `event` with its `argument`.

local BIG_TWO = 10 -- the slot machine is only available if the lobby has this game, because players use it in a room of Big Two

return function()
    local list = {}
    if CrossGame:Row(BIG_TWO).id then list[1] = {cell = "Lua/Amusement/Img/Slot", layer = 8, event = "COMMON_LOBBY_EVENT_POKER_SLOT"} end

    local function add(rows, event, key)
        for _, row in ipairs(rows) do
            if row.isSide then list[#list + 1] = {cell = row.cell, layer = row.layer, files = row.files, event = event, argument = row[key]} end
        end
    end
    add(CrossGame:Rows(), "COMMON_LOBBY_EVENT_CREATE_CROSS_GAME", "id")
    add(CommonLobby:Rows(), "COMMON_LOBBY_EVENT_CREATE_SERVICE", "pokerServiceType")
    return list
end
