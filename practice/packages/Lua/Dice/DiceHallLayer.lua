-- The page of the game DiceHall. It shows a room list, then a wait for a seat, and then the table.

local Page = require "Lua.Connecter.Page"
local Reload = require "Define.Reload"

local OpenTable = Reload "Lua.Dice.Table"
local Recharge = Reload "Lua.Dice.Recharge"

local model = DiceHallModel
local NAME, ID, IMG = model.row.layerName, model.row.id, "Lua/Dice/Img/"

local root = Page.Frame(NAME, IMG .. "Title.png")
local rooms, waiting, tableView = Page.Group(root), Page.Group(root), Page.Group(root)
local joining -- the room that the player has chosen; nil if they haven't chosen one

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
    root:EndTimer("ask")
    cells:RemoveAllChildren()
    for i, theme in ipairs(themes) do
        local setting = theme.customStatus
        local cell = Page.PictureButton(cells, IMG .. "Room" .. (i - 1) % 3 + 1, (i - (#themes + 1) / 2) * 266, 0, function() join(theme) end, theme.themeName)
        Page.Text(cell, theme.themeTitle, 36, 125, 170, {colour = Page.GOLD})
        Page.Text(cell, ("下注 %s ~ %s"):format(Page.Money(setting.minBet), Page.Money(setting.maxBet)), 22, 125, 110)
        local canAfford = setting.minMoney <= Page.User():GetMoney()
        Page.Text(cell, "入場 " .. Page.Money(setting.minMoney), 22, 125, 68, {colour = canAfford and Page.WHITE or Page.RED})
    end
end)

-- The app doesn't tell the model about an empty room list, so this timer checks for one.
root:Every("rooms", 0.5, function()
    if not Connecter:OnLuaReturner(NAME .. "::IsRecvThemeInfo", nil) then return end
    root:EndTimer("rooms")
    root:EndTimer("ask")
    cells:RemoveAllChildren()
    Page.Tell(model.row.title .. "目前維修中，請靜候片刻，感謝您的耐心等候。", function() Page.Leave(NAME) end)
end)

-- Shows one of the three views.
local function show(view)
    for _, other in ipairs{rooms, waiting, tableView} do other:SetVisible(other == view) end
    waiting:RemoveAllChildren()
    root:Find("close"):SetVisible(view == rooms)
end

local function addWait(theme)
    local panel, setting = Page.Box(waiting, "Panel", 288, 180, 560, 320), theme.customStatus
    Page.Text(panel, theme.themeTitle, 40, 280, 262, {colour = Page.GOLD})
    for i, pips in ipairs{2, 5, 6} do
        local pulse = engine.Sequence{engine.Delay(i * 0.2), engine.ScaleTo(0.2, 1.1), engine.ScaleTo(0.2, 1), engine.Delay(0.8 - i * 0.2)}
        Page.Picture(panel, IMG .. "Die" .. pips .. ".png", 280 + (i - 2) * 110, 172):Run(engine.Forever(pulse))
    end
    Page.Text(panel, "骰寶桌正在為您安排座位…", 28, 280, 84)
    Page.Text(panel, ("每注 %s ~ %s"):format(Page.Money(setting.minBet), Page.Money(setting.maxBet)), 22, 280, 44, {colour = Page.DIM})
    Page.Button(waiting, "Stop", "取消", 568, 126, function() Connecter:OnLuaFunction(NAME .. "::LeaveGame", ID) end, "cancel")
end

model:Listen(root, "Joined", function()
    if not joining then return end
    show(waiting)
    addWait(joining)

    -- The table gets the room's commands from now on, but stays hidden until "Table" has come.
    OpenTable(Page.Group(tableView), model)
end)

model:Listen(root, "Table", function() show(tableView) end)

-- Called when the player can't enter the room, or has left it. Unless they left by choice, the lobby tells them why.
local function backToRooms()
    joining = nil
    tableView:RemoveAllChildren()
    show(rooms)
end
model:Listen(root, "JoinFailed", backToRooms)
model:Listen(root, "Left", backToRooms)

local function ask() Connecter:OnLuaFunction(NAME .. "::FindTheme", ID) end
ask()
root:Every("ask", 5, ask) -- the answer may be lost
PvMobile.LuaLoadingView.GetInstance():UnLoading()
