-- The catalogue of the lobby's games. The program runs this file when the player has connected, and then calls functions of `CrossGame`.
-- To add a game, add a row here or in the platform's Extras.lua. ../README.md explains the keys.

local Catalogue = require "Define.Catalogue"
local Reload = require "Define.Reload"

local games = {
    {
        id = 5, gameId = 1503, name = "Zavir13", title = "十三支", layer = 23, layerName = "Zavir13Layer", order = 1,
        cell = "Lua/LobbyMain/Img/Zavir13", files = {"Zavir13Resource.zip"},
    },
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

-- Pop-overs: panels that a script draws over the current page.
local popovers = {
    {layerType = 47, layerName = "FriendRecord", luaFileName = "Lua/FriendTheme/FriendRecord.lua"},
}

if engine.FileExists("Lua/CommonLobby/Extras.lua") then
    for _, game in ipairs(Reload("Lua.CommonLobby.Extras").games) do games[#games + 1] = game end
end

CrossGame = Catalogue(games, popovers)
