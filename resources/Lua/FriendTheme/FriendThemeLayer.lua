-- The page with the friends' tables. The player opens a mahjong table and gets its number, or enters a friend's table by its number. The
-- game begins when four players are there.

local Page = require "Lua.Connecter.Page"

local NAME = "FriendThemeLayer"
local IMG = "Lua/FriendTheme/Img/"
local MAHJONG, MAHJONG_GAME, THEME_TITLE, SEATS = 9, 2303, "好友廳", 4
local STAKES = {{dei = 100, tai = 20}, {dei = 300, tai = 100}, {dei = 1000, tai = 200}}
local ROUNDS = {1, 2, 4}
local REFUSALS = {"找不到這個桌號的牌桌。", "這張牌桌已經坐滿了。", "財產不足，無法入座這張牌桌。"}
local LONGEST_WAIT = 15 -- seconds, for the list of rooms and for the room's answer

local model = _G[LuaModel:GetGameModelName(13)]
local function call(name, argument) Connecter:OnLuaFunction(NAME .. "::" .. name, argument) end

local root = Page.Root(NAME)
local view = Page.Group(root)
local themeName -- name of the room for friends' tables; nil until it is known
local awaitsRooms = true -- true if a tap must first request the list of rooms, which is missing or lacks this room
local request -- the command for the table that the player wants or has, as {name, content}; nil if there is none
local isSeated, isPlaying = false, false
local showChoice

local function setStakes(stakes, owner)
    call("SetJoinThemeData", {themeName = themeName, dei = stakes.dei, score = stakes.tai, rounds = stakes.rounds, owner = owner})
end

local function showLoading(on)
    local loading = PvMobile.LuaLoadingView.GetInstance()
    if on then loading:AlphaLoading() else loading:UnLoading() end
end

local function giveUp(text)
    request, isSeated = nil, false
    root:EndTimer("answer")
    showLoading(false)
    call("LeaveGame", MAHJONG)
    showChoice()
    if text then Page.Tell(text) end
end

local function awaitAnswer()
    root:Once("answer", LONGEST_WAIT, function() giveUp("好友廳沒有回應，請稍後再試。") end)
end

local function join()
    root:EndTimer("answer")
    if not themeName then
        awaitsRooms = true
        return giveUp("好友廳目前維修中，請靜候片刻，感謝您的耐心等候。")
    end
    local command, content = unpack(request)
    setStakes(content, command == "Open" and Page.User():GetNickname() or "")
    call("JoinGame", {themeName = themeName, GameClientId = MAHJONG})
end

local function start(command, content)
    if request then return end
    request = {command, content}
    showLoading(true)
    if not awaitsRooms then return join() end
    call("FindTheme", MAHJONG)
    awaitAnswer()
end

-- The first view: open a table, or enter one

local stake, rounds = 1, 1

local function addOptions(panel, y, texts, chosen, onChoose)
    for i, text in ipairs(texts) do
        local picture = IMG .. "Option_" .. (i == chosen and "Selected" or "Normal") .. ".png"
        local option = Page.Add(panel, engine.Button.Create(picture, picture, ""), i * 164 - 28, y)
        Page.Text(option, text, 24, 78, 28, {colour = i == chosen and Page.DARK or Page.WHITE})
        option:OnClick(function()
            Page.Click()
            onChoose(i)
            showChoice()
        end)
    end
end

function showChoice()
    view:RemoveAllChildren()
    local open = Page.Box(view, "Panel", 40, 40, 600, 480)
    Page.Picture(open, IMG .. "Open.png", 300, 424)
    local stakes, circles = {}, {}
    for i, option in ipairs(STAKES) do stakes[i] = option.dei .. " / " .. option.tai end
    for i, option in ipairs(ROUNDS) do circles[i] = option .. " 圈" end
    Page.Text(open, "底 / 台", 24, 60, 354, {side = "left", colour = Page.DIM})
    addOptions(open, 300, stakes, stake, function(i) stake = i end)
    Page.Text(open, "圈數", 24, 60, 236, {side = "left", colour = Page.DIM})
    addOptions(open, 182, circles, rounds, function(i) rounds = i end)
    Page.Button(open, "Main", "開桌", 300, 70, function()
        start("Open", {dei = STAKES[stake].dei, tai = STAKES[stake].tai, rounds = ROUNDS[rounds]})
    end, "openTable")

    local enter = Page.Box(view, "Panel", 664, 40, 432, 480)
    Page.Picture(enter, IMG .. "Enter.png", 216, 424)
    Page.Text(enter, "輸入好友給您的桌號", 24, 216, 354, {colour = Page.DIM})
    Page.Box(enter, "Inset", 56, 234, 320, 76)
    local field = Page.Add(enter, engine.TextField.Create(280, 64, 40), 216, 272, "tableNumber")
    field:SetPlaceholder("六位數桌號")
    field:SetDigits(true)
    field:SetMaxLength(6)
    Page.Button(enter, "Go", "入座", 216, 70, function()
        local number = field:Text():match("^%d%d%d%d%d%d$")
        if number then start("Enter", {number = tonumber(number)}) else Page.Tell("請輸入六位數的桌號。") end
    end, "enterTable")
end

-- The second view: the players at the table, until it is full

local seats
local nicknames, accountIds = {}, {}
local faces = {} -- files of the avatars, by account id; false if there is none yet

local function askForFace(accountId)
    if faces[accountId] ~= nil then return end
    faces[accountId] = false
    PvMobile.AvatarLoader.GetInstance():LoadAvatarFromLua(accountId, 0, function(loaded, _, path)
        faces[accountId] = loaded == 1 and path
        engine.Send("FriendTheme.Face")
    end, 0)
end

local function showFace(plate, accountId)
    local clip = Page.Add(plate, engine.ClippingNode.Create(engine.Sprite.Create(IMG .. "Mask.png")), 92, 96)
    local face = Page.Picture(clip, IMG .. "Seated.png", 0, 0)
    Page.Picture(plate, IMG .. "Ring.png", 92, 96)
    if faces[accountId] and face:SetPicture(faces[accountId]) then Page.Fit(face, 80, 80) end
end

local function showSeats()
    -- Request the avatars before drawing the seats: if an avatar is already on the device, its callback may run at once, and call
    -- this function again.
    for _, accountId in ipairs(accountIds) do askForFace(accountId) end
    seats:RemoveAllChildren()
    for i = 1, SEATS do
        local nickname = nicknames[i]
        local plate = Page.Box(seats, nickname and "PlateChosen" or "Plate", i * 200 - 166, 130, 184, 150)
        if nickname then showFace(plate, accountIds[i]) else Page.Picture(plate, IMG .. "Empty.png", 92, 96) end
        Page.Shrink(Page.Text(plate, nickname or "等待中…", 22, 92, 30, {colour = nickname and Page.WHITE or Page.DIM}), 168)
    end
end

local function onTable(answer)
    if not request then return end
    if answer.result ~= 0 then return giveUp(REFUSALS[answer.result] or "入座失敗，請稍後再試。") end
    root:EndTimer("answer")
    showLoading(false)
    isSeated = true
    setStakes(answer)

    view:RemoveAllChildren()
    local panel = Page.Box(view, "Panel", 142, 40, 852, 480)
    Page.Text(panel, ("桌號 %06d"):format(answer.number), 56, 426, 408, {colour = Page.GOLD, name = "number"})
    Page.Text(panel, ("%d 底 / %d 台・%d 圈・把桌號告訴好友，坐滿就開打"):format(answer.dei, answer.tai, answer.rounds), 24, 426, 330, {colour = Page.DIM})
    seats = Page.Group(panel)
    nicknames, accountIds = {Page.User():GetNickname()}, {Page.User():GetAccountId()}
    showSeats()
    Page.Button(panel, "Stop", "離開牌桌", 426, 66, function() giveUp() end, "leaveTable")
end

model:Listen(root, "Opened", onTable)
model:Listen(root, "Entered", onTable)
model:Listen(root, "Seated", function(table)
    if not isSeated then return end
    nicknames, accountIds = table.nicknames, table.accountIds
    showSeats()
    if #nicknames < SEATS then return end
    isPlaying = true
    call("Clear")
    call("ToPlayStage")
end)

model:Listen(root, "OwnerDecided", function(decision)
    if isSeated and decision.playsOn == 0 then giveUp("桌長已離開，請另找一桌或自己開桌。") end
end)

-- Functions that the program calls. Some of them send events, because the page's nodes may already be gone. The events then have no listener.

FriendThemeLayer = {}

engine.Listen(root, "FriendTheme.Lost", function(text)
    if request then giveUp(text) end
end)

engine.Listen(root, "FriendTheme.Face", function()
    if isSeated then showSeats() end
end)

engine.Listen(root, "FriendTheme.Rooms", function()
    local wasAwaited = awaitsRooms
    awaitsRooms = false
    if wasAwaited and request then join() end
end)

function FriendThemeLayer:ShowCreateTableView() showChoice() end
function FriendThemeLayer:CheckFriendCommand(code) return model:GetCommandStruct(code) ~= nil end

function FriendThemeLayer:OnFoundTheme(themes)
    for _, theme in ipairs(themes) do
        if theme.themeTitle == THEME_TITLE then themeName = theme.themeName end
    end
    engine.Send("FriendTheme.Rooms")
end

function FriendThemeLayer:OnJoined()
    model:Send(unpack(request))
    awaitAnswer()
end

function FriendThemeLayer:OnJoinFailed(result) engine.Send("FriendTheme.Lost", "無法進入好友廳，請稍後再試。") end
function FriendThemeLayer:OnLeft(reason) engine.Send("FriendTheme.Lost") end -- the lobby shows the player the reason

function FriendThemeLayer:Destroy()
    if request and not isSeated then showLoading(false) end
    if request and not isPlaying then Page.User():LeaveGame(MAHJONG) end
    request = nil
end

showChoice()
PvMobile.ThemeInfoManager.GetInstance():SetGameId(MAHJONG_GAME)
call("SaveCommandMgr", MAHJONG)
call("FindTheme", MAHJONG)
