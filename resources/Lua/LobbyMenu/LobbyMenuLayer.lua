-- The bottom bar and the marquee. The program shows the bar on the main page only.

local Page = require "Lua.Connecter.Page"

local IMG = "Lua/LobbyMenu/Img/"
local HEIGHT = 94
local BUTTONS = {
    {layer = 32, picture = "SignIn"},
    {layer = 5, picture = "Mission", hasDot = true},
    {layer = 11, picture = "Mail", hasDot = true},
    {layer = 6, picture = "News"},
    {layer = 19, picture = "Finance", hasDot = true},
    {layer = 13, picture = "System"},
}
local LOBBY_BROADCASTS = 1
local PAGE_BROADCASTS = 4 -- with this value, the marquee shows nothing while the player is at a table, which has its own

local bar = Page.Root("LobbyMenuLayer", 4)
bar:SetVisible(false)
Page.Picture(bar, IMG .. "Bar.png", Page.WIDTH / 2, HEIGHT / 2)
for i, button in ipairs(BUTTONS) do
    Page.PictureButton(bar, IMG .. button.picture, i * 125 - 55, HEIGHT / 2 - 1, function()
        Page.Click()
        PvMobile.LuaTopBottomBar.GetInstance():ButtonEvent(button.layer)
    end, "bottom" .. button.layer)
end

-- The button for a quick start opens the game that the player has last opened from the main page, or else the first game.
LobbyMenuLayer = {lastGame = LobbyMenuLayer and LobbyMenuLayer.lastGame}
engine.Listen(bar, "LobbyMain.Opened", function(id) LobbyMenuLayer.lastGame = id end)
Page.PictureButton(bar, IMG .. "QuickStart", 975, HEIGHT / 2, function()
    Page.Click()
    engine.Send("COMMON_LOBBY_EVENT_CREATE_CROSS_GAME", CrossGame:Row(LobbyMenuLayer.lastGame).id or CrossGame:Rows()[1].id)
end, "quickStart")

local mark = Page.Picture(bar, IMG .. "Mark.png", 100, HEIGHT - 18, "signInMark")
mark:Run(engine.Forever(engine.Sequence{engine.ScaleTo(0.4, 1.15), engine.ScaleTo(0.4, 1)}))

-- Red dots on the buttons
local dots = {}
for i, button in ipairs(BUTTONS) do
    if button.hasDot then
        dots[button.layer] = Page.Picture(bar, "CommonResource/CommonUI/CommonUI_Num_Bg_Small.png", i * 125 - 25, HEIGHT - 18, "dot" .. button.layer)
        dots[button.layer]:SetScale(0.75)
        dots[button.layer]:SetVisible(false)
    end
end

local function showMark()
    if bar then mark:SetVisible(Page.User():GetIsHaveSigninData() and not Page.User():GetIsTodaySignIn()) end
end
-- Check every second, because the program only reports new sign-in data while the sign-in calendar is open.
bar:Every("signIn", 1, showMark)

-- Create the marquee on the main page: if it is created on a game's page, it doesn't get the platform's messages. After that, it runs
-- between the games and the bar on the main page, and at the lower edge of the other pages.
local MARQUEE_ON_MAIN, MARQUEE_ON_PAGES = 0.174, 0.029
local marquee
local function addMarquee()
    if marquee then return end
    marquee = PvMobile.LuaBroadcastView.create()
    Connecter:addChildParam2("LobbyMenuLayer", marquee, 6)
    marquee:InitView(LOBBY_BROADCASTS, 0)
    bar:Every("marquee", 1, function() marquee:CheckBroadcastMessage() end)
end

function LobbyMenuLayer:ButtomLayerShow()
    if not bar then return end
    bar:SetVisible(true)
    showMark()
    addMarquee()
    marquee:SetViewPos(0.5, MARQUEE_ON_MAIN)
    marquee:ChangeShowType(LOBBY_BROADCASTS)
end

function LobbyMenuLayer:ButtomLayerHide()
    if not bar then return end
    bar:SetVisible(false)
    if not marquee then return end
    marquee:SetViewPos(0.5, MARQUEE_ON_PAGES)
    marquee:ChangeShowType(PAGE_BROADCASTS)
end

-- The program calls this when it destroys the menu and its nodes.
function LobbyMenuLayer:ButtomLayerClearEvent() bar = nil end

ButtomBarLayer = {onSignInTimesEvent = showMark}

function ButtomBarLayer:SetTodaySignIn()
    if bar then mark:SetVisible(false) end
end

function ButtomBarLayer:onDotEvent(button)
    if bar then dots[button.layer]:SetVisible(button.hasDot) end
end
