-- Creates the catalogue, from which the program learns which games and pop-overs the lobby offers. `games` and `popovers` are their rows.

local ToJson = require "Define.Json"

local CARD_GAMES = 10 -- the kind of all games here; the program reads it, but doesn't use it

return function(games, popovers)
    local catalogue = {}

    -- Functions for other scripts

    function catalogue:Rows() return games end

    -- Returns an empty table if there is no game with this id.
    function catalogue:Row(id)
        for _, game in ipairs(games) do
            if game.id == id then return game end
        end
        return {}
    end

    -- Functions that the program calls

    local function gameList(ofNewOnes)
        local entries = {}
        for _, game in ipairs(games) do
            if (game.isNew == true) == ofNewOnes then
                entries[#entries + 1] = {gameClientId = game.id, gameId = game.gameId, gameKind = CARD_GAMES, gameName = game.name, gameTitle = game.title}
            end
        end
        return ToJson{CrossGameList = {gameList = entries}}
    end

    function catalogue:GetCrossGameList(appGameId) return gameList(false) end
    function catalogue:GetNewCrossGameList(appGameId) return gameList(true) end

    function catalogue:GetLobbyLayerList()
        local entries = {}
        for i, game in ipairs(games) do
            entries[i] = {gameClientId = game.id, layerType = game.layer, layerName = game.layerName, gameType = game.id}
        end
        return ToJson{LobbyLayerList = {layerList = entries}}
    end

    function catalogue:GetPopoverLayerList() return ToJson{PopoverLayerList = {layerList = popovers}} end
    function catalogue:GetFileList(id) return ToJson{FileList = {list = self:Row(id).files or {}}} end
    function catalogue:GetGameReleaseVersion(id) return ToJson{CrossGameVersion = self:Row(id).version or {phase = 0, number = 0}} end
    function catalogue:GetIsJson(id) return self:Row(id).json == true end

    return catalogue
end
