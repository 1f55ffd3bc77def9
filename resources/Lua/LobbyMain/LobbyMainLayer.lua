-- The main page: a cell for each game and for the side games, and the news board.

local Page = require "Lua.Connecter.Page"
local SideGames = require "Lua.Amusement.SideGames"

local COLUMNS, COLUMN, MIDDLE, HALF = 5, 220, 330, 103 -- a column has one tall cell or up to two small ones

local function cells()
    local list = {}
    for _, game in ipairs(CrossGame:Rows()) do
        if not game.isSide then list[#list + 1] = game end
    end
    table.sort(list, function(a, b) return (a.order or 100 + a.id) < (b.order or 100 + b.id) end)
    if not CommonLobby.isReview and #SideGames() > 0 then list[#list + 1] = {layer = 17, cell = "Lua/LobbyMain/Img/Amusement"} end
    return list
end

local function addCell(grid, game, shape, x, y)
    Page.PictureButton(grid, game.cell .. shape, x, y, function()
        if Connecter:OnLuaReturner("LobbyMainLayer::isRunning", nil) then return end
        Page.Click()
        if game.id then engine.Send("LobbyMain.Opened", game.id) end
        -- OnCellClick needs the list of events in CommonLobby.lua, which is empty while an app store reviews the app.
        if CommonLobby.isReview then return engine.Send("COMMON_LOBBY_EVENT_CREATE_CROSS_GAME", game.id) end
        Connecter:OnLuaFunction("LobbyMainLayer::OnCellClick", game.layer)
    end, "cell" .. game.layer)
end

local games = cells()
local hasBoard = not CommonLobby.isReview and not Page.User():IsOpenWhitelisting()
local count = #games + (hasBoard and 1 or 0)
local tall = math.max(0, math.min(#games, 2 * COLUMNS - count))
local columns = tall + math.ceil((count - tall) / 2)

local grid = Page.Group(Page.Root("LobbyMainLayer"), Page.WIDTH / 2, MIDDLE, "games")
grid:SetScale(math.min(1, COLUMNS / columns))
for i = 1, count do
    local small = i - tall -- 1 for the first small cell
    local column = small < 1 and i or tall + math.ceil(small / 2)
    local isAlone = small < 1 or (i == count and small % 2 == 1)
    local x, y = (column - (columns + 1) / 2) * COLUMN, isAlone and 0 or (small % 2 == 1 and HALF or -HALF)
    if games[i] then addCell(grid, games[i], small < 1 and "_Tall" or "_Small", x, y) else Page.NewsBoard(grid, x, y) end
end
