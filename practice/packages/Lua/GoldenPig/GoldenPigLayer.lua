-- The golden pig: a hundredth of each dice bet goes into it, and once a day the player may break it.

local Page = require "Lua.Connecter.Page"

local IMG = "Lua/GoldenPig/Img/"
local REFUSALS = {"今天已經敲過黃金豬了，\n明天再來吧！", "黃金豬還是空的，\n先去玩幾局骰寶吧！"}

local model = GoldenPigModel

GoldenPigLayer = {}
function GoldenPigLayer:Destroy() end

local root = Page.Frame("GoldenPigLayer", IMG .. "Title.png")
local panel = Page.Box(root, "Panel", 218, 30, 700, 500)
Page.Picture(panel, IMG .. "Rays.png", 350, 340):Run(engine.Forever(engine.RotateBy(12, 360)))
local pig = Page.Picture(panel, IMG .. "Pig.png", 350, 340)
local amount = Page.Text(panel, "…", 52, 350, 196, {colour = Page.GOLD, name = "amount"})
local hint = Page.Text(panel, "", 24, 350, 134, {colour = Page.DIM})

-- The button can't be used until the platform has sent what the pig contains now. As an answer may be lost, the script asks again every
-- five seconds.
local isAwaited, knock
local function request(command)
    isAwaited = true
    knock:SetEnabled(false)
    model:Send(command)
end
knock = Page.Button(panel, "Main", "敲開黃金豬", 350, 62, function() request("Break") end, "break")
root:Every("ask", 5, function()
    if isAwaited then request("Ask") end
end)

local isAnnounced = false
local function show(state)
    isAwaited = false
    knock:SetEnabled(not state.brokenToday)
    amount:SetText(Page.Money(state.amount) .. " ｉ幣")
    hint:SetText(state.brokenToday and "今天已經敲過了，明天再來" or "骰寶每次下注的百分之一都會存進來，每天可以敲一次")
    if isAnnounced or state.brokenToday or state.amount == 0 then return end
    isAnnounced = true
    Connecter:OnLuaFunction("BroadcastView::OnGoldenPigCountdown", nil)
end

model:Listen(root, "State", show)
model:Listen(root, "Result", function(answer)
    if answer.result ~= 0 then return Page.Tell(REFUSALS[answer.result] or "黃金豬敲不開，請稍後再試。") end
    pig:Run(engine.Sequence{engine.ScaleTo(0.1, 1.3), engine.BounceOut(engine.ScaleTo(0.5, 1))})
    Page.Play("Lua/GoldenPig/Sound/Coins.mp3")
    Page.Tell(("恭喜獲得 %s ｉ幣！"):format(Page.Money(answer.amount)))
end)
request("Ask")
