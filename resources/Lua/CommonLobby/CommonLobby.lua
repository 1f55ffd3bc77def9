-- Says which event, button or service opens which page of the lobby. The program runs this file after it has started, and then calls the
-- functions below. A `layer` is the program's number for a page; 0 is the main page. CrossGame.lua has the pages of the games.

local Reload = require "Define.Reload"
local ToJson = require "Define.Json"

CommonLobby = {}

-- After running this file, the program downloads the packages in `lobbyFiles`. If that fails, it runs this file again before
-- the next attempt. Forget all scripts that are loaded already, because the download may replace them.
for name in pairs(package.loaded) do
    if name:find("^Lua%.") then package.loaded[name] = nil end
end

local extras = engine.FileExists("Lua/CommonLobby/Extras.lua") and Reload("Lua.CommonLobby.Extras") or {games = {}, services = {}, files = {}}

-- The events that open pages, by the page's number. The app has no pages 2 and 27. Most other pages need no event, because they are
-- requested by number.
local events = {
    [2] = "COMMON_LOBBY_EVENT_REFILL_WHEEL",
    [4] = "COMMON_LOBBY_EVENT_DEPOSIT",
    [7] = "COMMON_LOBBY_EVENT_RECORD",
    [8] = "COMMON_LOBBY_EVENT_POKER_SLOT",
    [10] = "COMMON_LOBBY_EVENT_DEPOSIT_FAVOR",
    [17] = "COMMON_LOBBY_EVENT_AMUSEMENT",
    [19] = "COMMON_LOBBY_EVENT_FINANCE",
    [27] = "COMMON_LOBBY_EVENT_SHOPPING_MALL",
    [38] = "COMMON_LOBBY_EVENT_CHANGE_STAR",
}
Reload("Lua.CommonLobby.CrossGame")
for _, game in ipairs(CrossGame:Rows()) do events[game.layer] = "COMMON_LOBBY_EVENT_CREATE_CROSS_GAME" end

-- The buttons of the "more" menu, from top to bottom. The program knows them by the number `button`.
local folder = "CommonResource/CommonUI/Button/"
local buttons = {
    {button = 2, layer = 13, picture = folder .. "IMG_COMMON_BTN_SETTING"},
    {button = 3, layer = 11, picture = folder .. "IMG_COMMON_BTN_MAIL"},
    {button = 1, layer = 6, picture = folder .. "IMG_BOTTOM_BTN_NEWS"},
    {button = 4, layer = 5, picture = folder .. "IMG_COMMON_BTN_MISSION"},
    {button = 6, layer = 32, picture = folder .. "IMG_COMMON_BTN_SIGNIN"},
    {button = 15, layer = 19, picture = folder .. "IMG_BOTTOM_BTN_FINANCE"},
}

-- The services whose pages are drawn by scripts. ../README.md explains the keys. With a `pokerServiceType` above 34, a page exists only in
-- the app: the platform has no such service.
local services = {
    {
        serviceType = 24, pokerServiceType = 22, command = 72, layer = 38, layerName = "StarLayer", file = "Mall/StarLayer.lua",
        model = "MallModel", modelFile = "Lua.Mall.MallModel",
    },
    {serviceType = 24, pokerServiceType = 35, layer = 7, layerName = "PlayerInfoLayer", file = "PlayerInfo/PlayerInfoLayer.lua", model = "PlayerInfoModel"},
    {serviceType = 24, pokerServiceType = 36, layer = 17, layerName = "AmusementLayer", file = "Amusement/AmusementLayer.lua", model = "AmusementModel"},
}
for _, service in ipairs(extras.services) do services[#services + 1] = service end

-- Packages that are downloaded before the lobby opens. If downloads are enabled, most pages only run the downloaded script, never the one
-- that is packaged with the app.
local lobbyFiles = {"Connecter.zip", "LobbyMain.zip", "LobbyMenu.zip", "Mall.zip", "PlayerInfo.zip", "Amusement.zip", "FriendTheme.zip"}
for _, file in ipairs(extras.files) do lobbyFiles[#lobbyFiles + 1] = file end

-- Messages that say why a page can't be opened, by the page's number. For all other pages, the program has one text.
local messages = {
    [8] = "拉霸機目前未開放。",
}

-- Functions for other scripts

function CommonLobby:Rows() return services end

-- Returns an empty table if there is no such service.
function CommonLobby:Row(pokerServiceType)
    for _, service in ipairs(services) do
        if service.pokerServiceType == pokerServiceType then return service end
    end
    return {}
end

-- Functions that the program calls

function CommonLobby:GetLayerEventList()
    local list = {}
    for layer, event in pairs(events) do list[#list + 1] = {layerType = layer, eventName = event} end
    return ToJson{LayerEventList = {eventList = list}}
end

function CommonLobby:GetTopButtonList()
    local list = {}
    for i, entry in ipairs(buttons) do list[i] = {buttonType = entry.button, layerType = entry.layer} end
    return ToJson{TopButtonList = {buttonList = list}}
end

function CommonLobby:GetToolButtonList(gameId)
    local list = {}
    for i, entry in ipairs(buttons) do
        list[i] = {
            toolType = entry.button,
            buttonType = entry.button,
            imgNormal = entry.picture .. "_NORMAL.png",
            imgPush = entry.picture .. "_PUSH.png",
            item = {toolOrder = i, toolState = 0, isMoreMenu = true},
        }
    end
    return ToJson{ToolButtonList = {buttonList = list}}
end

function CommonLobby:GetServiceList(gameId)
    local list = {}
    for i, service in ipairs(services) do
        list[i] = {
            serviceType = service.serviceType,
            pokerServiceType = service.pokerServiceType,
            layerType = service.layer,
            layerName = service.layerName,
            gameType = service.layer,
        }
    end
    return ToJson{ServiceList = {serviceList = list}}
end

function CommonLobby:PreDowloadFileList(appGameId) return ToJson{FileList = {list = lobbyFiles}} end
function CommonLobby:GetLobbyFileList() return ToJson{FileList = {list = lobbyFiles}} end

-- Returns true if the page's row has both `file` and `files`: then the program may have to look for newer packages.
function CommonLobby:IsNeedToCheckFile(layer)
    for _, rows in ipairs{extras.games, services} do
        for _, row in ipairs(rows) do
            if row.layer == layer then return row.file ~= nil and row.files ~= nil end
        end
    end
    return false
end

function CommonLobby:GetLayerMsg(layer) return messages[layer] end

-- Return what is visible around a page: 0 the bars at the top and bottom, 1 nothing, 2 the top bar.
function CommonLobby:GetUIDisplayStage(gameClientId)
    return CrossGame:Row(gameClientId).isSide and 1 or 2
end
function CommonLobby:GetUIDisplayStageForService(pokerServiceType) return 1 end

-- Facts about a service: whether its commands contain JSON texts, the number of the command that carries them, and its page's packages.
-- The program never asks for the number.
function CommonLobby:GetIsJson(pokerServiceType) return self:Row(pokerServiceType).json == true end
function CommonLobby:GetU2SCommandType(pokerServiceType) return self:Row(pokerServiceType).command or 0 end
function CommonLobby:GetFileList(pokerServiceType) return ToJson{FileList = {list = self:Row(pokerServiceType).files or lobbyFiles}} end
