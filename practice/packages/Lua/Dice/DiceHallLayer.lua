-- The dice game behind the second row: a room list of its own, the waiting layer, then the table.

local Page = require "Lua.Connecter.Page"
local Reload = require "Define.Reload"
local ToJson = require "Define.Json"

local OpenTable = Reload "Lua.Dice.Table"
local Recharge = Reload "Lua.Dice.Recharge"

local model = DiceHallModel
local CARD_RULES = 1 -- the waiting layer names rounds, seconds and the stake
local NAME, ID = model.row.layerName, model.row.id

local root = Page.Frame(NAME, "Lua/Dice/Img/Title.png")
local rooms = Page.Group(root)
local tableView = Page.Group(root)
local waiting = PvMobile.LuaWaitJoinLayer.create()
Page.Hold(root, waiting, 0, 0)
local joining -- the room, from the tap until it is left

Page.NewsBoard(rooms, 160, 280)
local cells = Page.Group(rooms, 690, 280)
Page.Text(cells, "正在尋找房間…", 28, 0, 0, {colour = Page.DIM})

local function join(theme)
    if joining then return end
    Page.Click()
    local missing = theme.customStatus.minMoney - Page.User():GetMoney()
    if missing > 0 then return Recharge(NAME, missing) end
    joining = theme
    Connecter:OnLuaFunction(NAME .. "::JoinGame", {themeName = theme.themeName, GameClientId = ID})
end

model:Listen(root, "FoundThemes", function(themes)
    root:EndTimer("rooms")
    cells:RemoveAllChildren()
    for i, theme in ipairs(themes) do
        local setting = theme.customStatus
        local cell = Page.PictureButton(cells, "Lua/Dice/Img/Room" .. (i - 1) % 3 + 1, (i - (#themes + 1) / 2) * 266, 0, function() join(theme) end, theme.themeName)
        Page.Text(cell, theme.themeTitle, 36, 125, 170, {colour = Page.GOLD})
        Page.Text(cell, ("下注 %s ~ %s"):format(Page.Money(setting.minBet), Page.Money(setting.maxBet)), 22, 125, 110)
        local canAfford = setting.minMoney <= Page.User():GetMoney()
        Page.Text(cell, "入場 " .. Page.Money(setting.minMoney), 22, 125, 68, {colour = canAfford and Page.WHITE or Page.RED})
    end
end)

-- An empty list doesn't reach the model.
root:Every("rooms", 0.5, function()
    if not Connecter:OnLuaReturner(NAME .. "::IsRecvThemeInfo", nil) then return end
    root:EndTimer("rooms")
    cells:RemoveAllChildren()
    Page.Tell(model.row.title .. "目前維修中，請靜候片刻，感謝您的耐心等候。", function() Page.Leave(NAME) end)
end)

model:Listen(root, "Joined", function()
    if not joining then return end
    waiting:SetCancelCallback(function() Connecter:OnLuaFunction(NAME .. "::LeaveGame", ID) end)
    waiting:Show(ToJson{WaitJoinInfo = {
        rounds = 1, seconds = 10, score = joining.customStatus.minBet, dei = 0, type = CARD_RULES, roomKey = -1, playerNames = {},
    }})
    waiting:UpdatePendingNumber(1)

    -- The table hears the room from now on, and shows once that has spoken.
    tableView:SetVisible(false)
    OpenTable(Page.Group(tableView), model)
end)

model:Listen(root, "Table", function()
    waiting:Hide()
    rooms:SetVisible(false)
    root:Find("close"):SetVisible(false)
    tableView:SetVisible(true)
end)

-- The lobby tells the player why.
local function backToRooms()
    joining = nil
    waiting:Hide()
    tableView:RemoveAllChildren()
    rooms:SetVisible(true)
    root:Find("close"):SetVisible(true)
end
model:Listen(root, "JoinFailed", backToRooms)
model:Listen(root, "Left", backToRooms)

Connecter:OnLuaFunction(NAME .. "::FindTheme", ID)
PvMobile.LuaLoadingView.GetInstance():UnLoading()
