-- The mall, where the player buys figures (`star` in the code), emotes and props. The list is on the left, the chosen entry on the right.

local Page = require "Lua.Connecter.Page"
local ToJson = require "Define.Json"

local mall = MallModel
local catalogue = PvMobile.MallModel.GetInstance()
local REFUSALS = {
    [1] = "這項商品目前沒有販售。",
    [3] = "您還沒有這位明星。",
    [4] = "價格已經變動，\n請確認新的價格後再購買。",
    [5] = "您已經永久擁有這項商品。",
}
local TOO_FEW_DIAMONDS = 2

StarLayer = {}
function StarLayer:Destroy() end

-- The entries of the list. Each one is a thing that the player owns or can buy, with all its offers.

local function isOnSale(offer)
    if offer.kind ~= mall.STAR then return true end
    for _, packet in pairs(catalogue:getavatarbythemeidForLua(catalogue:getPacketByPacketNoForLua(offer.id).role, true)) do
        if packet.packetNo == offer.id then return true end
    end
    return false
end

local function goodsOf(kind)
    local list, byId = {}, {}
    local function entry(item)
        if not byId[item.id] then
            byId[item.id] = {kind = kind, id = item.id, name = item.name, offers = {}}
            list[#list + 1] = byId[item.id]
        end
        return byId[item.id]
    end
    for _, offer in ipairs(mall.offers) do
        if offer.kind == kind and isOnSale(offer) then table.insert(entry(offer).offers, offer) end
    end
    for _, item in ipairs(mall.owned) do
        if item.kind == kind then
            local own = entry(item)
            own.isForGood = own.isForGood or mall:IsForGood(item) -- if true, the player needs none of its offers
        end
    end
    table.sort(list, function(a, b) return a.id < b.id end)
    return list
end

local function pictureOf(goods)
    if goods.kind == mall.STAR then
        local packet = catalogue:GetConverRolePacketNoForLua(goods.id)
        return ("Lua/StarResource/packet%02d/PacketPreview%02d.png"):format(packet, packet)
    elseif goods.kind == mall.EMOTE then
        return ("Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet%d_1.png"):format(goods.id)
    end
    local prop = goods.offers[1]
    return prop and ("Lua/StarAgentResource/GameProps/GameProps_%sIcon%d_%d.png"):format(prop.mainType == 2 and "GOW" or "", prop.propsType, prop.score) or ""
end

local function descriptionOf(goods)
    if goods.kind == mall.STAR then return catalogue:getPacketByPacketNoForLua(goods.id).desc end
    if goods.kind == mall.EMOTE then return "在麻將牌桌上使用的表情。" end
    local prop = goods.offers[1]
    return prop and (prop.mainType == 2 and "麻將胡牌時多得 %d 台。" or "麻將比賽中胡牌時多得 %d 分。"):format(prop.score) or ""
end

-- The unit in which pieces are counted: a timed prop works for an hour, and any other prop for one game.
local function unitOf(offer)
    if not offer or offer.kind ~= mall.PROP then return "個" end
    return offer.propsType == 1 and "小時" or "場"
end

local function stateOf(goods)
    local states = {goods.kind == mall.STAR and goods.id == mall.star and "使用中" or nil}
    for _, item in ipairs(mall.owned) do -- the player may own the same prop twice: as single pieces, and for some days
        if item.kind == goods.kind and item.id == goods.id then
            states[#states + 1] = item.count > 0 and ("還有 %d %s"):format(item.count, unitOf(goods.offers[1]))
                or mall:IsForGood(item) and "永久擁有" or "使用至 " .. item.deadline:sub(1, 10)
        end
    end
    if not states[1] then return "尚未擁有", Page.DIM end
    return table.concat(states, "・"), Page.GREEN
end

-- The screen

local root = Page.Frame("StarLayer", "Lua/Mall/Img/Title.png")
Page.Box(root, "Inset", 24, 576, 190, 48)
Page.Picture(root, "Lua/Mall/Img/Diamond.png", 52, 600)
local diamonds = Page.Text(root, "", 26, 198, 600, {side = "right", name = "diamonds"})
local function showDiamonds()
    diamonds:SetText(Page.User():GetDiamondStr())
    Page.Shrink(diamonds, 120)
end
showDiamonds()
root:Every("diamonds", 0.5, showDiamonds)

Page.Box(root, "Panel", 20, 16, 590, 460)
Page.Box(root, "Panel", 626, 16, 490, 526)
local detail = Page.Group(root, 871, 0)
local kind, goods, chosen = mall.STAR, {}, nil

local function termOf(offer) return offer.days > 0 and offer.days .. " 日" or "1 " .. unitOf(offer) end

local function buy(offer)
    if PvMobile.LuaMsgBoxMgr.GetInstance():IsShowMsgBox() then return end -- after a quick second tap, the player could pay twice
    Page.Ask(("要用 %d 鑽石購買\n%s（%s）嗎？"):format(offer.price, offer.name, termOf(offer)), function() mall:Buy(offer) end)
end

-- Returns everything that the list and the chosen entry depend on, as a text.
local function stateOfMall()
    local states = {}
    for i, offer in ipairs(mall.offers) do states[i] = {isOnSale(offer), mall:IsBuying(offer)} end
    return ToJson{mall.star, mall.owned, mall.offers, mall:IsChoosing(), states}
end

local shownState
local function showDetail()
    shownState = stateOfMall()
    detail:RemoveAllChildren()
    if not chosen then return end
    Page.Picture(detail, "Lua/Mall/Img/Glow.png", 0, 400)
    Page.Fit(Page.Picture(detail, pictureOf(chosen), 0, 405), 300, chosen.kind == mall.STAR and 240 or 160)
    Page.Text(detail, chosen.name, 32, 0, 262, {colour = Page.GOLD})
    Page.Text(detail, descriptionOf(chosen), 22, 0, 212, {colour = Page.DIM, width = 440})
    for i, offer in ipairs(chosen.isForGood and {} or chosen.offers) do
        local x = (i - (#chosen.offers + 1) / 2) * 226
        local style, price = i == 1 and "Main" or "Plain", ("%s %d 鑽"):format(termOf(offer), offer.price)
        Page.Button(detail, style, price, x, 140, function() buy(offer) end, "buy" .. i):SetEnabled(not mall:IsBuying(offer))
    end
    if chosen.kind == mall.STAR and chosen.id ~= mall.star and mall:Owned(mall.STAR, chosen.id) then
        Page.Button(detail, "Go", "選用", 0, 66, function() mall:Choose(chosen.id) end, "choose"):SetEnabled(not mall:IsChoosing())
    else
        local state, colour = stateOf(chosen)
        Page.Text(detail, state, 24, 0, 66, {colour = colour})
    end
end

local showList
local function show(id)
    goods = goodsOf(kind)
    chosen = goods[1]
    for _, entry in ipairs(goods) do
        if entry.id == id then chosen = entry end
    end
    showList()
    showDetail()
end

showList = Page.List(root, 36, 30, 558, 432, {
    height = 92,
    empty = "商城目前沒有商品",
    items = function() return goods end,
    chosen = function(entry) return entry == chosen end,
    fill = function(plate, entry, width)
        Page.Fit(Page.Picture(plate, pictureOf(entry), 54, 43), 76, 76)
        Page.Text(plate, entry.name, 26, 110, 59, {side = "left"})
        local state, colour = stateOf(entry)
        Page.Text(plate, state, 20, 110, 25, {side = "left", colour = colour})
        if entry.isForGood or not entry.offers[1] then return end
        Page.Text(plate, entry.offers[1].price, 26, width - 66, 43, {side = "right", colour = Page.GOLD})
        Page.Picture(plate, "Lua/Mall/Img/Diamond.png", width - 38, 43)
    end,
    touched = function(entry)
        Page.Click()
        show(entry.id)
    end,
})

Page.Tabs(root, {"明星", "表情", "道具"}, 34, 514, mall.page, function(page)
    kind = page
    show(page == mall.STAR and mall.star)
end)
mall.page = mall.STAR -- for the next visit, unless the player opens the mall on another tab

-- The same items often arrive again. The page then stays as it is, because a new button under a finger wouldn't get the tap.
local function refresh()
    if stateOfMall() ~= shownState then show(chosen and chosen.id) end
end
mall:Listen(root, "Belongings", refresh)
mall:Listen(root, "Offers", refresh)
mall:Listen(root, "Buying", showDetail)
mall:Listen(root, "Bought", function(answer)
    showDetail()
    if answer.result == TOO_FEW_DIAMONDS then
        Page.Ask("鑽石不足，\n按「確認」立即補充吧！", function() Connecter:OnLuaEvent("StarLayer::OnClickRefillCoin", nil) end)
    else
        Page.Tell(answer.result == 0 and "購買成功！" or REFUSALS[answer.result] or "購買失敗，請稍後再試。")
    end
end)
mall:Listen(root, "NoAnswer", Page.TellOfNoAnswer)
mall:Listen(root, "Silence", function() Page.Tell("伺服器忙碌中，\n請稍後再試。") end)
root:Every("purchases", 1, function() mall:CheckPurchases() end)
mall:Listen(root, "Chosen", function(answer)
    showDetail()
    if answer.result ~= 0 then Page.Tell(REFUSALS[answer.result] or "更換失敗，請稍後再試。") end
end)
mall:RequestStarUserInfo()
