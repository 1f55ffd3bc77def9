-- The page with the mahjong contests. One tab has their rooms, the other one their rules as a web page.

local Page = require "Lua.Connecter.Page"
local Rooms = require "Lua.LumoMj.Rooms"

local NAME = "MjContest"
local ABOVE_WEB = 160 -- height of the title and the tabs, which the web page leaves free

local root = Page.Frame(NAME, "Lua/MjContest/Img/Title.png", function()
    Page.Click()
    Connecter:OnLuaEvent(NAME .. "::OnCloseClick", nil)
end)
local list = Page.Group(root)
local rooms = {}

local showRooms = Page.List(list, 68, 24, 1000, 450, {
    height = 150,
    empty = "目前沒有進行中的比賽",
    items = function() return rooms end,
    fill = function(plate, room, width)
        local refusal = Rooms.Refusal(room)
        Page.Picture(plate, "Lua/MjContest/Img/Cup.png", 80, 72)
        Page.Text(plate, room.serverTitle, 34, 160, 108, {side = "left"})
        Page.Text(plate, Rooms.Stakes(room) .. "・" .. Rooms.Pace(room), 24, 160, 66, {side = "left", colour = Page.GOLD})
        Page.Text(plate, room.themeInfo.themeDesc .. "・財產 " .. Rooms.Limits(room), 21, 160, 30, {side = "left", colour = Page.DIM})
        Page.Button(plate, refusal and "Plain" or "Main", refusal or "參加比賽", width - 140, 72, function()
            if Rooms.IsWorthTrying(room) then Connecter:OnLuaFunction(NAME .. "::OnClickContest", Rooms.ChoiceOf(room, rooms)) end
        end, "enterContest")
    end,
})

local ROOMS = 1
local chosen
local choose = Page.Tabs(root, {"比賽廳館", "比賽規則"}, 68, 518, ROOMS, function(tab)
    chosen = tab
    list:SetVisible(tab == ROOMS)
    if tab == ROOMS then return Connecter:OnLuaEvent(NAME .. "::HideWeb", nil) end
    local url = PvMobile.LuaGameApp.GetInstance():GetConfigData("MjContestRulesUrl", false)
    Connecter:OnLuaFunction(NAME .. "::ShowWeb", {y = ABOVE_WEB, url = url})
end)

local function contests()
    return Rooms.List(NAME, function(room) return room.isContest end)
end

local watch = Rooms.Watch(root, contests, function(listed)
    rooms = listed
    showRooms()
end)

MjContest = {
    Update = function()
        watch()
        -- The back key closes the web page, and its tab would stay empty.
        if chosen ~= ROOMS and not PvMobile.PlayerInformation.GetInstance():IsShowWebState().IsBool then choose(ROOMS) end
    end,
}
