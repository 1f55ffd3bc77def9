-- The games that the lobby offers while an app store reviews the app.

local Catalogue = require "Define.Catalogue"

local IMG = "Lua/LobbyMain/Img/"

CrossGame = Catalogue({
    {id = 5, gameId = 1503, name = "Zavir13", title = "十三支", layer = 23, layerName = "Zavir13Layer", cell = IMG .. "Zavir13"},
    {id = 9, gameId = 2303, name = "LumoMJ", title = "麻將", layer = 42, layerName = "LumoMJMainLayer", cell = IMG .. "LumoMJ"},
    {id = 10, gameId = 2502, name = "Ruv2", title = "大老二", layer = 31, layerName = "Ruv2Layer", cell = IMG .. "Ruv2"},
}, {})
