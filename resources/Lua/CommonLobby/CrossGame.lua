-- The games of the lobby. The program runs this file once the player is connected, and then asks the functions below.
-- A new game is one more row, here or in the platform's Extras.lua; README.md beside this folder explains the rows.

local Reload = require "Define.Reload"
local ToJson = require "Define.Json"

CrossGame = {}

local games = {
    {id = 5, gameId = 1503, name = "Zavir13", title = "十三支", layer = 23, layerName = "Zavir13Layer", order = 1, cell = "Lua/LobbyMain/Img/Zavir13"},
    {
        id = 9, gameId = 2303, name = "LumoMJ", title = "麻將", layer = 42, layerName = "LumoMJMainLayer", order = 2,
        cell = "Lua/LobbyMain/Img/LumoMJ", files = {"LumoMj.zip", "MjContest.zip", "LumoMjResource.zip", "CardOSResource.zip"},
    },
    {
        id = 13, gameId = 2303, name = "LumoMJ", title = "好友廳", layer = 46, layerName = "FriendThemeLayer", order = 6,
        cell = "Lua/LobbyMain/Img/FriendTheme", files = {"FriendTheme.zip", "LumoMjResource.zip", "CardOSResource.zip"},
        model = "FriendThemeModel", modelFile = "Lua.FriendTheme.FriendThemeModel",
    },
}

-- Games that came after this version of the app: their scripts find and join a room themselves.
local newGames = {}

-- Pages that a script draws above the others.
local popovers = {
    {layerType = 47, layerName = "FriendRecord", luaFileName = "Lua/FriendTheme/FriendRecord.lua"},
}

if engine.FileExists("Lua/CommonLobby/Extras.lua") then
    for _, game in ipairs(Reload("Lua.CommonLobby.Extras").games) do table.insert(game.isNew and newGames or games, game) end
end

-- For other scripts

function CrossGame:Rows()
    local rows = {unpack(games)}
    for _, game in ipairs(newGames) do rows[#rows + 1] = game end
    return rows
end

-- Empty when there is none.
function CrossGame:Row(id)
    for _, game in ipairs(self:Rows()) do
        if game.id == id then return game end
    end
    return {}
end

-- For the program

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
    for i, game in ipairs(self:Rows()) do
        entries[i] = {gameClientId = game.id, layerType = game.layer, layerName = game.layerName, gameType = game.id}
    end
    return ToJson{LobbyLayerList = {layerList = entries}}
end

function CrossGame:GetPopoverLayerList() return ToJson{PopoverLayerList = {layerList = popovers}} end
function CrossGame:GetFileList(id) return ToJson{FileList = {list = self:Row(id).files or {}}} end
function CrossGame:GetGameReleaseVersion(id) return ToJson{CrossGameVersion = self:Row(id).version or {phase = 0, number = 0}} end
function CrossGame:GetIsJson(id) return self:Row(id).json == true end
