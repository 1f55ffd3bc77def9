-- The panel with the ranking of a game's contest: the best fifteen players, the player's own rank, how to score, and the prizes.
local Page = require "Lua.Connecter.Page"

local CHANGED = "RankingView::Changed"
local LEFT, BOTTOM, WIDTH, HEIGHT = 88, 24, 960, 592
local LIST = {x = LEFT + 30, y = BOTTOM + 86, width = WIDTH - 60, height = 330}
local TICKET = 3 -- the type of a contest in which every round counts, even a lost one
local MEDALS = {Page.GOLD, {220, 224, 236}, {226, 160, 110}}

RankingView = {}
function RankingView:OnRankingPlayerRankInfo() engine.Send(CHANGED) end
function RankingView:OnExit() end -- the program calls this when the panel is destroyed; there is nothing to clean up

local ranking = PvMobile.LuaRankingPanelV2.GetInstance()

local isAnswered = false -- true if the platform has sent the ranking since the panel was opened, or hasn't answered in time

local function leaders()
    local rows = {}
    for rank, player in ipairs(ranking:GetPlayerRankInfo().topPlayerInfo) do
        if player.nickname ~= "" then
            table.insert(rows, {"第 " .. rank .. " 名", player.nickname, Page.Money(player.score), colour = MEDALS[rank]})
        end
    end
    return (isAnswered or #rows > 0) and rows or nil
end

local function conditions()
    local rows = {}
    for _, condition in ipairs(ranking:GetRankingInfoDescription().conditionDescriptionGroup.descriptionGroup) do
        table.insert(rows, {condition.conditionDescription, "", condition.score ~= 0 and Page.Money(condition.score) .. " 分" or ""})
    end
    return rows
end

local function awards()
    local rows = {}
    for _, award in ipairs(ranking:GetRankingInfoDescription().awardDescriptionGroup.descriptionGroup) do
        if award.orderIndex ~= 0 then -- 0 is the contest's headline; the first place has an award of its own
            table.insert(rows, {award.rankDescription, "", award.awardDescription})
        end
    end
    return rows
end

local function standing()
    local own = ranking:GetPlayerRankInfo()
    if ranking:GetRankTitle().isOver then
        local rank = own.myRank > 0 and "你是第 " .. own.myRank .. " 名，" .. Page.Money(own.myScore) .. " 分。" or ""
        return "這場競賽已經結束。" .. rank
    end
    if own.myRank <= 0 then
        local needed = ranking:GetRankingInfo().type == TICKET and "打" or "贏"
        return isAnswered and "你還沒有名次，" .. needed .. "一局就能上榜！" or ""
    end
    local text = "你是第 " .. own.myRank .. " 名，" .. Page.Money(own.myScore) .. " 分"
    if own.myRank == 1 then return text end
    return text .. "，落後 " .. own.befoerPlayerNickname .. " " .. Page.Money(own.befoerPlayerScore - own.myScore) .. " 分"
end

local function period()
    local info = ranking:GetRankingInfo()
    return info.type == 0 and "" or info.startTime:sub(1, 16) .. " ~ " .. info.endTime:sub(1, 16)
end

local root = Page.Root("RankingPanelV2")
Page.Box(root, "Panel", LEFT, BOTTOM, WIDTH, HEIGHT)
local title = Page.Text(root, "", 38, Page.WIDTH / 2, 574, {colour = Page.GOLD, name = "rankingTitle"})
local dates = Page.Text(root, "", 22, Page.WIDTH / 2, 534, {colour = Page.DIM})
local own = Page.Text(root, "", 26, LIST.x + 10, BOTTOM + 46, {colour = Page.GOLD, side = "left", name = "rankingOwn"})
Page.CloseButton(root, LEFT + WIDTH - 44, 572, function() Connecter:OnLuaEvent("RankingPanelV2::OnClickHideContest", nil) end)
Page.Button(root, "Plain", "活動網頁", LEFT + WIDTH - 130, 482, function() ranking:OnBtnRankDetailClick() end, "rankingWeb")

local shown = leaders
local showList = Page.List(root, LIST.x, LIST.y, LIST.width, LIST.height, {
    items = function()
        if not ranking:GetRankTitle() then return {} end
        return shown()
    end,
    height = 55,
    empty = "目前沒有資料",
    fill = function(plate, row, width)
        Page.Text(plate, row[1], 26, 24, 25, {side = "left", colour = row.colour})
        Page.Text(plate, row[2], 26, 220, 25, {side = "left"})
        Page.Text(plate, row[3], 26, width - 24, 25, {side = "right", colour = Page.GOLD})
    end,
})
Page.Tabs(root, {"排行榜", "得分條件", "獎項"}, LIST.x, 482, 1, function(index)
    shown = ({leaders, conditions, awards})[index]
    showList()
end)

local function show()
    local name = (ranking:GetRankTitle() or {rankName = ""}).rankName
    title:SetText(name ~= "" and name or "目前沒有競賽")
    dates:SetText(name ~= "" and period() or "")
    own:SetText(name ~= "" and standing() or "")
    Page.Shrink(own, LIST.width - 20)
    showList()
end
Page.OnAnswer(root, CHANGED, function()
    isAnswered = true
    show()
end)
show()
