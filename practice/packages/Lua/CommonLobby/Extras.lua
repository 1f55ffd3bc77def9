-- The games and services that the practice platform adds to the app's catalogue. The app's scripts CrossGame.lua and CommonLobby.lua
-- read this file. resources/Lua/README.md explains the rows.

local MAIN, SIDE = "Lua/LobbyMain/Img/", "Lua/Amusement/Img/"

return {
    games = {
        {id = 10, gameId = 2502, name = "Ruv2", title = "大老二", layer = 31, layerName = "Ruv2Layer", order = 3, cell = MAIN .. "Ruv2"},
        {id = 4, gameId = 2504, name = "BlackJack", title = "二十一點", layer = 20, layerName = "BlackJackLayer", order = 4, cell = MAIN .. "BlackJack",
         files = {"CrossCommonResource.zip", "BlackJackResource.zip"}},
        {id = 8, gameId = 1501, name = "Fantan", title = "接龍", layer = 25, layerName = "FanTanLayer", order = 5, cell = MAIN .. "Fantan",
         files = {"FantanResource.zip"}},

        {
            id = 1, gameId = 2505, name = "DragonShoot", title = "射龍門", layer = 15, layerName = "DragonShootLayer", isSide = true,
            cell = SIDE .. "DragonShoot", files = {"CrossCommonResource.zip", "DragonShootResource.zip"},
        },
        {
            id = 3, gameId = 2503, name = "NiuNiu", title = "妞妞", layer = 16, layerName = "NiuNiuLayer", isSide = true,
            cell = SIDE .. "NiuNiu", files = {"CrossCommonResource.zip", "NiuNiuResource.zip"},
        },
        {
            id = 2, gameId = 2102, name = "FPK", title = "五張撲克", layer = 18, layerName = "FPKLayer", isSide = true,
            cell = SIDE .. "FPK", files = {"CrossCommonResource.zip", "FPKResource.zip"},
        },

        {
            id = 6, gameId = 2506, name = "Dice", title = "骰寶", layer = 24, layerName = "DiceLayer", isSide = true,
            cell = "Lua/DiceModel/Img/Dice", files = {"Dice.zip"}, file = "Dice/DiceLayer.lua", opens = {"DiceLayer", "Open"},
            model = "DiceModel", modelFile = "Lua.DiceModel.DiceModel",
        },
        {
            id = 7, gameId = 2507, name = "DiceHall", title = "骰寶廳", layer = 60, layerName = "DiceHallLayer", isSide = true, isNew = true,
            cell = "Lua/DiceModel/Img/DiceHall", files = {"Dice.zip"}, file = "Dice/DiceHallLayer.lua", json = true,
            model = "DiceHallModel", modelFile = "Lua.DiceModel.DiceModel",
        },
    },

    services = {
        {
            serviceType = 24, pokerServiceType = 23, command = 74, layer = 28, layerName = "GoldenPigLayer", isSide = true,
            cell = "Lua/GoldenPigModel/Img/GoldenPig", files = {"GoldenPig.zip"}, file = "GoldenPig/GoldenPigLayer.lua", json = true,
            model = "GoldenPigModel", modelFile = "Lua.GoldenPigModel.GoldenPigModel",
        },
    },

    -- Packages that are downloaded together with the lobby's. They contain the models, which the app needs before it downloads the
    -- packages of their pages.
    files = {"DiceModel.zip", "GoldenPigModel.zip"},
}
