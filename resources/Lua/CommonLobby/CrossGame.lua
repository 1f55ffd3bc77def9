-- The games of the lobby. The program runs this file once the player is connected, and then asks the functions below.
-- A new game is one more row; one that the program doesn't know itself is drawn by scripts.

local ToJson = require "Define.Json"

CrossGame = {}

-- id      the app's number of the game
-- gameId  the platform's number of it
-- name    the name by which the platform finds its rooms
-- layer   the number of the lobby page that shows the rooms, and the page's name
local games = {
    {id = 1, gameId = 2505, name = "DragonShoot", title = "射龍門", layer = 15, layerName = "DragonShootLayer"},
    {id = 2, gameId = 2102, name = "FPK", title = "五張撲克", layer = 18, layerName = "FPKLayer"},
    {id = 3, gameId = 2503, name = "NiuNiu", title = "妞妞", layer = 16, layerName = "NiuNiuLayer"},
    {id = 4, gameId = 2504, name = "BlackJack", title = "二十一點", layer = 20, layerName = "BlackJackLayer"},
    {id = 5, gameId = 1503, name = "Zavir13", title = "十三支", layer = 23, layerName = "Zavir13Layer"},
    {id = 8, gameId = 1501, name = "Fantan", title = "接龍", layer = 25, layerName = "FanTanLayer"},
    {id = 9, gameId = 2303, name = "LumoMJ", title = "麻將", layer = 42, layerName = "LumoMJMainLayer"},
    {id = 10, gameId = 2502, name = "Ruv2", title = "大老二", layer = 31, layerName = "Ruv2Layer"},
}

-- Games that came after this version of the app: the same rows. Their pages are opened without a button of their own in the program.
local newGames = {}

-- Pages that a script draws above the others: {layerType = 6, layerName = "NewsPopover", luaFileName = "News/NewsPopover.lua"}
local popovers = {}

local function find(id)
    for _, list in ipairs{games, newGames} do
        for _, game in ipairs(list) do
            if game.id == id then return game end
        end
    end
    return {}
end

local function gameList(list)
    local entries = {}
    for i, game in ipairs(list) do
        entries[i] = {
            gameClientId = game.id,
            gameId = game.gameId,
            gameKind = 10, -- all belong to the platform's card games
            gameName = game.name,
            gameTitle = game.title,
        }
    end
    return ToJson{CrossGameList = {gameList = entries}}
end

function CrossGame:GetCrossGameList(appGameId) return gameList(games) end
function CrossGame:GetNewCrossGameList(appGameId) return gameList(newGames) end

function CrossGame:GetLobbyLayerList()
    local entries = {}
    for _, list in ipairs{games, newGames} do
        for _, game in ipairs(list) do
            entries[#entries + 1] = {
                gameClientId = game.id,
                layerType = game.layer,
                layerName = game.layerName,
                gameType = game.id, -- by which pages of side games list it
            }
        end
    end
    return ToJson{LobbyLayerList = {layerList = entries}}
end

function CrossGame:GetPopoverLayerList() return ToJson{PopoverLayerList = {layerList = popovers}} end

-- Packages that the game's page downloads before it opens: files = {"FantanResource.zip"} in its row
function CrossGame:GetFileList(id) return ToJson{FileList = {list = find(id).files or {}}} end

-- The release that the game's servers want: version = {phase = 3, number = 10} in its row
function CrossGame:GetGameReleaseVersion(id)
    return ToJson{CrossGameVersion = find(id).version or {phase = 0, number = 0}}
end

-- Whether the commands of a game drawn by scripts hold JSON: json = true in its row
function CrossGame:GetIsJson(id) return find(id).json == true end
