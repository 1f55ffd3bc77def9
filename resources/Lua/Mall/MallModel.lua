-- The figures (`star` in the code), emotes and props that the player owns, and what the mall offers. A figure's id is that of its outfit.

local Commands = require "Lua.Connecter.Commands"
local ToJson = require "Define.Json"

local STAR, EMOTE, PROP = 1, 2, 3 -- also the numbers of the mall's tabs
local FIRST_STAR, FIRST_EMOTE = 301, 1 -- every player has these
local NEVER = "2099-12-31 00:00:00"
local PATIENCE = 10 -- seconds for the answer to a purchase or choice
local CHOICE = 0 -- key in `purchases` for the choice of a figure; no offer has this serial

local Item = Commands.Struct("MallItem", {{"kind", "u8"}, {"id", "u16"}, {"name", "wide"}, {"count", "u16"}, {"deadline", "time"}})
local Belongings = Commands.Struct("MallBelongings", {{"star", "u16"}, {"owned", Commands.List(Item)}, {"expired", Commands.List(Item)}})
-- A prop adds to each win at mahjong: `score` tai if its `mainType` is 2, else `score` points in a contest. If `days` is 0, the player buys
-- a single piece. It works for one game, or for one hour if its `propsType` is 1.
local Offer = Commands.Struct("MallOffer", {
    {"serial", "u32"}, {"kind", "u8"}, {"id", "u16"}, {"name", "wide"}, {"days", "u16"}, {"price", "u32"},
    {"mainType", "u8"}, {"propsType", "u8"}, {"score", "u8"},
})
local Offers = Commands.Struct("MallOffers", {{"part", Commands.Sequence(Offer)}})
local Purchase = Commands.Struct("MallPurchase", {{"serial", "u32"}, {"price", "u32"}}) -- the price that the player has seen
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
    -- Purchases without an answer yet, by the offer's serial. `due` is when to request the player's items next, and `asked` how often this
    -- has been done.
    local purchases = {}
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

    -- Sends a purchase or choice. Does nothing as long as the result of the same one isn't known, so that the player can't pay twice.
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

    -- The page calls this every second. If a purchase gets no answer, the model requests the player's items, which show its result.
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
        if wasPurchase then model:Tell("NoAnswer") end -- not for a choice: the page already shows which figure is in use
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

    -- Functions that the program calls

    function model:getWaitReceiveEquip() return not isWaiting end
    function model:SetPage(page) self.page = page end

    -- One request answers all of these: the answer has everything that the player owns, and what has expired.
    model.checkStarUserInfo, model.RequestStarUserInfo, model.RequestEmoteInfo, model.RequestPropInfo = ask, ask, ask, ask
    function model:checkEmotionIcon() end -- the program always calls checkStarUserInfo first, whose answer also has the emotes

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
