-- Replaces Lua/CommonLobby/CommonLobby.lua while an app store reviews the app. The lobby then has no menus apart from the settings.
-- The other file explains the functions.

local ToJson = require "Define.Json"

CommonLobby = {isReview = true}

-- Here the mall has no service that could answer. Its model stays empty, and the lobby opens without waiting for the player's items.
MallModel = require("Lua.Mall.MallModel"){model = "MallModel", pokerServiceType = 22}

function CommonLobby:GetTopButtonList() return ToJson{TopButtonList = {buttonList = {{buttonType = 2, layerType = 13}}}} end
function CommonLobby:GetToolButtonList(gameId) return ToJson{ToolButtonList = {buttonList = {}}} end
function CommonLobby:GetLayerEventList() return ToJson{LayerEventList = {eventList = {}}} end
function CommonLobby:GetServiceList(gameId) return ToJson{ServiceList = {serviceList = {}}} end

function CommonLobby:PreDowloadFileList(appGameId) return ToJson{FileList = {list = {}}} end
function CommonLobby:GetFileList(pokerServiceType) return ToJson{FileList = {list = {}}} end

-- The lobby opens with a game's page. The back key leads from there to the main page, whose package is downloaded then.
function CommonLobby:GetLobbyFileList() return ToJson{FileList = {list = {"LobbyMain.zip"}}} end
function CommonLobby:IsNeedToCheckFile(layer) return true end

function CommonLobby:GetLayerMsg(layer) return nil end
function CommonLobby:GetUIDisplayStage(gameClientId) return 2 end
function CommonLobby:GetUIDisplayStageForService(pokerServiceType) return 1 end
function CommonLobby:GetIsJson(pokerServiceType) return false end
function CommonLobby:GetU2SCommandType(pokerServiceType) return 0 end
