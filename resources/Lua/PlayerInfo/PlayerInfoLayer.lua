-- The page about the local player: picture, name and kind of account on the left, careers and last games on the right.

local Page = require "Lua.Connecter.Page"
local Records = require "Lua.Connecter.Records"

local NAME = "PlayerInfoLayer"
local GUEST, VERIFIED = 0, 2
local IDENTITIES = {[0] = "遊客", [1] = "未認證會員", [2] = "認證會員"}

local info = PvMobile.PlayerInformation.GetInstance()
local avatars = PvMobile.AvatarLoader.GetInstance()

local function hideWeb()
    local isShown = info:IsShowWebState().IsBool
    if isShown then Connecter:OnLuaEvent(NAME .. "::OnClickHideWeb", nil) end
    return isShown
end

PlayerInformation = {}
function PlayerInformation:UpdateLumoMJLevelData() engine.Send("PlayerInfo.Career") end

PlayerInfoLayer = {}
function PlayerInfoLayer:Destroy()
    info:OnResetWaitState()
    hideWeb()
end

-- A web page doesn't cover the title bar. While it is open, the close button only closes the web page.
local root = Page.Frame(NAME, "Lua/PlayerInfo/Img/Title.png", function()
    if not hideWeb() then Page.Leave(NAME) end
end)

-- The player

local user = info:GetUserData()
local card = Page.Box(root, "Panel", 20, 16, 340, 526)
local clip = Page.Add(card, engine.ClippingNode.Create(engine.Sprite.Create("Lua/PlayerInfo/Img/Mask.png")), 170, 428)
local picture = Page.Picture(clip, "Lua/PlayerInfo/Img/Avatar.png", 0, 0, "avatar")
Page.Picture(card, "Lua/PlayerInfo/Img/Ring.png", 170, 428)
Page.Shrink(Page.Text(card, user.name, 32, 170, 322), 300)
local function purse(title, y)
    local field = Page.Box(card, "Inset", 30, y, 280, 44)
    Page.Text(field, title, 22, 16, 22, {side = "left", colour = Page.DIM})
    return Page.Text(field, "", 24, 264, 22, {side = "right", colour = Page.GOLD})
end
local coins, diamonds = purse("ｉ幣", 214), purse("鑽石", 162)

local standing, identity = Page.Group(card), nil
local function showIdentity(now)
    if now == identity then return end
    identity = now
    standing:RemoveAllChildren()
    Page.Text(standing, IDENTITIES[now], 22, 170, 285, {colour = now == VERIFIED and Page.GREEN or Page.DIM})
    if now == GUEST then
        Page.Button(standing, "Main", "註冊會員", 170, 48, function() info:OnRegisterClick() end, "register")
    elseif now ~= VERIFIED then
        Page.Button(standing, "Main", "手機認證", 170, 48, function() info:OnVerifyClick() end, "verify")
    end
end

local function refresh()
    coins:SetText(Page.User():GetMoneyStr())
    diamonds:SetText(Page.User():GetDiamondStr())
    showIdentity(info:GetUserData().identity) -- may change while this page is open: players verify their phone on a web page in front of it
end
refresh()
root:Every("refresh", 0.5, refresh)

engine.Listen(root, "PlayerInfo.Picture", function(path)
    if not picture:SetPicture(path) then return end
    local size = picture:ContentSize()
    picture:SetScale(150 / math.max(1, math.min(size.width, size.height)))
end)
local function onPicture(loaded, _, path)
    if loaded == 1 then engine.Send("PlayerInfo.Picture", path) end
end
avatars:LoadAvatarFromLua(Page.User():GetAccountId(), 0, onPicture, 0)
Page.Button(card, "Plain", "更換頭像", 170, 118, function() avatars:LoadCostomerAvatarFromLua(onPicture, 0) end, "changeAvatar")

-- Careers

local sheet = Page.Group(Page.Box(root, "Panel", 376, 16, 740, 460))

local function showFigures(figures, without)
    if not figures then return Page.Text(sheet, without, 26, 370, 230, {colour = Page.DIM}) end
    for i, figure in ipairs(figures) do
        local plate = Page.Box(sheet, "Plate", 20 + (i - 1) % 2 * 356, 448 - math.ceil(i / 2) * 86, 344, 76)
        Page.Text(plate, figure[1], 24, 20, 38, {side = "left", colour = Page.DIM})
        local value = type(figure[2]) == "string" and figure[2] or Page.Money(figure[2])
        Page.Text(plate, value, 30, 324, 38, {side = "right"})
    end
end

local isAnswered = false -- true once the wait for the mahjong career is over, with or without an answer

local function mahjong()
    local career = info:GetStarRecordData()
    showFigures(career and {
        {"等級", career.level}, {"經驗", career.exp},
        {"總局數", career.gameTimes}, {"自摸", career.winBySelf},
        {"胡牌", career.win}, {"放槍", career.beWon},
        {"勝場", career.entireWin}, {"敗場", career.entireLoss},
        {"和局", career.entireDraw}, {"斷線", career.lostLink},
    }, isAnswered and "還沒有麻將的戰績" or Page.AWAITED)
end

-- Returns the name of a level, as the tables of Big Two show it: there are ten grades, and above them one level for each card.
local SUITS = {"梅花", "方塊", "紅心", "黑桃"}
local RANKS = {"3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2"}
local function levelName(level)
    if level <= 0 then return " - " end
    if level <= 10 then return "第 " .. 11 - level .. " 級" end
    local suit = SUITS[math.floor((level - 11) / 13) + 1]
    return suit and suit .. " " .. RANKS[(level - 11) % 13 + 1] or ""
end

local function bigTwo()
    local career = info:GetRuv2RecordData()
    showFigures(career and {
        {"等級", levelName(career.level)}, {"經驗", career.exp},
        {"總局數", career.totalRound}, {"連勝", career.Record.winningStreaks},
        {"勝場", career.Record.wins}, {"敗場", career.Record.losses},
        {"和局", career.Record.draws}, {"斷線", career.disconnect},
    }, "進入大老二後，這裡會顯示您的戰績") -- the program only gets this career on the page of Big Two
end

local SHEETS = {mahjong, bigTwo, function() Records(sheet, 16, 14, 708, 432) end}
local shown
local function show(index)
    shown = index
    sheet:RemoveAllChildren()
    SHEETS[index]()
end
Page.Tabs(root, {"麻將戰績", "大老二戰績", "最近牌局"}, 390, 514, 1, show)
Page.OnAnswer(root, "PlayerInfo.Career", function()
    isAnswered = true
    show(shown)
end)
info:QueryCareerStats()
