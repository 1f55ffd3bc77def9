-- The games of the lobby while a store reviews the app: those that a reviewer finds without an account's history.

local ToJson = require "Define.Json"

CrossGame = {}

local games = {
    {id = 5, gameId = 1503, name = "Zavir13", title = "十三支", layer = 23, layerName = "Zavir13Layer"},
    {id = 9, gameId = 2303, name = "LumoMJ", title = "麻將", layer = 42, layerName = "LumoMJMainLayer"},
    {id = 10, gameId = 2502, name = "Ruv2", title = "大老二", layer = 31, layerName = "Ruv2Layer"},
}

function CrossGame:GetCrossGameList(appGameId)
    local entries = {}
    for i, game in ipairs(games) do
        entries[i] = {gameClientId = game.id, gameId = game.gameId, gameKind = 10, gameName = game.name, gameTitle = game.title}
    end
    return ToJson{CrossGameList = {gameList = entries}}
end

function CrossGame:GetLobbyLayerList()
    local entries = {}
    for i, game in ipairs(games) do
        entries[i] = {gameClientId = game.id, layerType = game.layer, layerName = game.layerName, gameType = game.id}
    end
    return ToJson{LobbyLayerList = {layerList = entries}}
end

function CrossGame:GetNewCrossGameList(appGameId) return ToJson{CrossGameList = {gameList = {}}} end
function CrossGame:GetPopoverLayerList() return ToJson{PopoverLayerList = {layerList = {}}} end
function CrossGame:GetFileList(id) return ToJson{FileList = {list = {}}} end
function CrossGame:GetGameReleaseVersion(id) return ToJson{CrossGameVersion = {phase = 0, number = 0}} end
function CrossGame:GetIsJson(id) return false end
