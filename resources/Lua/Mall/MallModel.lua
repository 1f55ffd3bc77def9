-- What the player owns of stars, emotes and props, and what the mall offers.

local Commands = require "Lua.Connecter.Commands"
local ToJson = require "Define.Json"

local STAR, EMOTE, PROP = 1, 2, 3 -- also the pages of the mall
local FIRST_STAR, FIRST_EMOTE = 301, 1 -- everybody has them
local NEVER = "2099-12-31 00:00:00"
local PATIENCE = 10 -- seconds for the answer to a purchase or choice
local CHOICE = 0 -- among the purchases; no offer has this serial

local Item = Commands.Struct("MallItem", {{"kind", "u8"}, {"id", "u16"}, {"name", "wide"}, {"count", "u16"}, {"deadline", "time"}})
local Belongings = Commands.Struct("MallBelongings", {{"star", "u16"}, {"owned", Commands.List(Item)}, {"expired", Commands.List(Item)}})
-- Props give `score` more tai. Those that last no `days` are used up, one a game or, with the type 1, one an hour.
local Offer = Commands.Struct("MallOffer", {
    {"serial", "u32"}, {"kind", "u8"}, {"id", "u16"}, {"name", "wide"}, {"days", "u16"}, {"price", "u32"},
    {"mainType", "u8"}, {"propsType", "u8"}, {"score", "u8"},
})
local Offers = Commands.Struct("MallOffers", {{"part", Commands.Sequence(Offer)}})
local Purchase = Commands.Struct("MallPurchase", {{"serial", "u32"}, {"price", "u32"}}) -- the price that the player was told
local Choice = Commands.Struct("MallChoice", {{"star", "u16"}})
local Result = Commands.Struct("MallResult", {{"result", "u8"}})
local Sale = Commands.Struct("MallSale", {{"result", "u8"}, {"serial", "u32"}})

return function(row)
    local model = Commands.Model(row, {
        sends = {AskBelongings = {1}, AskOffers = {3}, Buy = {5, Purchase}, Choose = {7, Choice}},
        receives = {Belongings = {2, Belongings}, Offers = {4, Offers}, Bought = {6, Sale}, Chosen = {8, Result}},
    })
    model.STAR, model.EMOTE, model.PROP = STAR, EMOTE, PROP
    model.page = STAR

    local isStarted, isWaiting, arriving = false, false, {}
    local purchases = {} -- without an answer, by the offer's serial: {due, asked}
    local function forget() model.star, model.owned, model.offers, purchases = FIRST_STAR, {}, {}, {} end
    forget()

    local function ask()
        if isStarted then model:Send("AskBelongings") end
    end

    function model:RequestStart()
        forget()
        isStarted, isWaiting = true, true
        self:Send("AskOffers")
        ask()
    end

    function model:OnOffers(part)
        for _, offer in ipairs(part.items) do arriving[#arriving + 1] = offer end
        if part.header.ended then self.offers, arriving = arriving, {} end
    end

    local function now() return PvMobile.LuaUserApp.GetInstance():GetTickSecond() end

    -- Once: while it isn't known what the last try has brought, it does nothing.
    local function try(serial, command, content)
        if purchases[serial] then return end
        purchases[serial] = {due = now() + PATIENCE, asked = 0}
        model:Send(command, content)
        model:Tell("Buying")
    end
    function model:Buy(offer) try(offer.serial, "Buy", offer) end
    function model:IsBuying(offer) return purchases[offer.serial] ~= nil end
    function model:OnBought(answer) purchases[answer.serial] = nil end
    function model:Choose(star) try(CHOICE, "Choose", {star = star}) end
    function model:IsChoosing() return purchases[CHOICE] ~= nil end
    function model:OnChosen() purchases[CHOICE] = nil end

    -- For the page, as time passes. The belongings tell what a purchase without an answer has brought.
    function model:CheckPurchases()
        local asked = 0
        for _, purchase in pairs(purchases) do
            if now() >= purchase.due then
                purchase.due, purchase.asked = now() + PATIENCE, purchase.asked + 1
                asked = math.max(asked, purchase.asked)
            end
        end
        if asked > 0 then ask() end
        if asked == 2 then self:Tell("Silence") end
    end

    local function endOverdue()
        local wasPurchase = false
        for serial, purchase in pairs(purchases) do
            if purchase.asked > 0 then wasPurchase, purchases[serial] = wasPurchase or serial ~= CHOICE, nil end
        end
        if wasPurchase then model:Tell("NoAnswer") end -- a star in use speaks for itself
    end

    function model:OnBelongings(belongings)
        local user = PvMobile.LuaUserApp.GetInstance()
        if isWaiting or belongings.star ~= self.star then user:setAvatarIdFromLua(belongings.star) end
        self.star, self.owned, isWaiting = belongings.star, belongings.owned, false
        for _, item in ipairs(belongings.expired) do
            if item.kind ~= PROP then user:SetTimeOutItem(item.name .. "已到期", item.id, item.kind) end
        end
        endOverdue()
    end

    function model:Owned(kind, id)
        for _, item in ipairs(self.owned) do
            if item.kind == kind and item.id == id then return item end
        end
    end
    function model:IsForGood(item) return item.count == 0 and item.deadline >= NEVER end

    -- What the program calls

    function model:getWaitReceiveEquip() return not isWaiting end
    function model:SetPage(page) self.page = page end

    -- The mall tells what has run out with each answer.
    model.checkStarUserInfo, model.RequestStarUserInfo, model.RequestEmoteInfo, model.RequestPropInfo = ask, ask, ask, ask
    function model:checkEmotionIcon() end -- always follows checkStarUserInfo, whose answer has the emotes too

    function model:GetSelfEmoteInfo()
        local list = {}
        for _, item in ipairs(self.owned) do
            if item.kind == EMOTE then list[#list + 1] = {deadLine = item.deadline, emoteId = item.id, emoteName = item.name} end
        end
        return self:Owned(EMOTE, FIRST_EMOTE) and ToJson{EmoteUserInfoList = {emoteUserInfoList = list}}
    end

    function model:GetPropsInfoByItemNumberNew(number)
        for _, offer in ipairs(self.offers) do
            if offer.kind == PROP and offer.id == number then
                return ToJson{PropsInfo = {
                    propsId = offer.id,
                    mainType = offer.mainType,
                    propsType = offer.propsType,
                    score = offer.score,
                    value = offer.days,
                    priceDiamond = offer.price,
                    priceiCoin = 0,
                    propsName = offer.name,
                }}
            end
        end
    end

    return model
end
