-- A pop-over with the player's last mahjong games, in front of the page with the friends' tables.

local Page = require "Lua.Connecter.Page"
local Records = require "Lua.Connecter.Records"

local BACK_KEY_AT_FRIENDS = "COMMON_LOBBY_EVENT_KEY_BACK_CLICKED46"

local function hide() Connecter:OnLuaFunction("FriendRecord::Hide", nil) end

FriendRecord = {}

function FriendRecord:RunShow()
    local root = Page.Root("FriendRecord")
    root:AddChild(engine.ColourLayer.Create(0, 0, 0, 150))
    root:OnTouch{swallows = true, began = function() return true end}

    local panel = Page.Box(root, "Panel", 188, 50, 760, 540)
    Page.Picture(panel, "Lua/FriendTheme/Img/Records.png", 380, 490)
    Records(panel, 26, 24, 708, 420)
    Page.CloseButton(panel, 710, 490, function()
        Page.Click()
        hide()
    end)
    engine.Listen(root, BACK_KEY_AT_FRIENDS, hide) -- otherwise the pop-over would also cover the next page
end
