-- The lobby: which event, button or service opens which page. The program runs this file at login, and then asks the functions below.
-- Pages have the numbers of the program, 0 the main one; CrossGame.lua has those of the games.

local ToJson = require "Define.Json"

CommonLobby = {}

-- The event that asks for a page. Those that aren't listed open by their buttons only.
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
for _, game in ipairs{15, 16, 18, 20, 23, 25, 31, 42} do events[game] = "COMMON_LOBBY_EVENT_CREATE_CROSS_GAME" end

-- The buttons of the "more" menu, from top to bottom. The program knows the buttons by these numbers, and some do more than open a page.
local folder = "CommonResource/CommonUI/Button/"
local buttons = {
    {button = 2, layer = 13, picture = folder .. "IMG_COMMON_BTN_SYSTEM"},
    {button = 3, layer = 11, picture = folder .. "IMG_COMMON_BTN_MAIL"},
    {button = 1, layer = 6, picture = folder .. "IMG_BOTTOM_BTN_NEWS"},
    {button = 4, layer = 5, picture = folder .. "IMG_COMMON_BTN_MISSION"},
    {button = 6, layer = 32, picture = folder .. "IMG_COMMON_BTN_SIGNIN"},
    {button = 15, layer = 19, picture = folder .. "IMG_BOTTOM_BTN_FINANCE"},
}

-- Services of the platform whose pages are drawn by scripts:
--   {serviceType = 11, pokerServiceType = 30, layerType = 60, layerName = "DiceLayer", gameType = 60}
-- and, for the functions at the end, json, command, files.
local services = {}

-- Packages to download before the lobby opens, and for its main page: {"LobbyMenuResource.zip"}. All of it comes with the app so far.
local lobbyFiles = {}

-- Why a page can't be opened; the program has a text for the others.
local messages = {
    [8] = "拉霸機目前未開放。",
}

local function service(pokerServiceType)
    for _, entry in ipairs(services) do
        if entry.pokerServiceType == pokerServiceType then return entry end
    end
    return {}
end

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

function CommonLobby:GetServiceList(gameId) return ToJson{ServiceList = {serviceList = services}} end

function CommonLobby:PreDowloadFileList(appGameId) return ToJson{FileList = {list = lobbyFiles}} end
function CommonLobby:GetLobbyFileList() return ToJson{FileList = {list = lobbyFiles}} end
function CommonLobby:IsNeedToCheckFile(layer) return #lobbyFiles > 0 end

function CommonLobby:GetLayerMsg(layer) return messages[layer] end

-- What stays around a page: 0 player, menus and the bar at the bottom, 1 nothing, 2 player and menus.
function CommonLobby:GetUIDisplayStage(gameClientId)
    local isTableGame = gameClientId == 4 or gameClientId == 5 or gameClientId >= 8
    return isTableGame and 2 or 1
end
function CommonLobby:GetUIDisplayStageForService(pokerServiceType) return 1 end

-- Of a service: whether its commands hold JSON, the number under which they are sent, and the packages of its page.
function CommonLobby:GetIsJson(pokerServiceType) return service(pokerServiceType).json == true end
function CommonLobby:GetU2SCommandType(pokerServiceType) return service(pokerServiceType).command or 0 end
function CommonLobby:GetFileList(pokerServiceType) return ToJson{FileList = {list = service(pokerServiceType).files or {}}} end
