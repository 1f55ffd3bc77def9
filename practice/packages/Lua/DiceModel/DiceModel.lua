-- The commands of the two dice games, Dice and DiceHall. Each makes its model here. Its row in the catalogue says whether the commands
-- travel as structures or as JSON texts.

local Commands = require "Lua.Connecter.Commands"
local Struct, List = Commands.Struct, Commands.List

local Setting = Struct("DiceSetting", {{"minMoney", "u32"}, {"minBet", "u32"}, {"maxBet", "u32"}}) -- a room's settings in the room list
local Seat = Struct("DiceSeat", {{"seat", "u8"}, {"nickname", "wide"}}) -- a free seat has no nickname
local Roll = Struct("DiceRoll", {{"dice", Commands.Array("u8", 3)}})
local Table = Struct("DiceTableInfo", {
    {"minBet", "u32"}, {"maxBet", "u32"}, {"betSeconds", "u8"}, {"ownSeat", "u8"}, {"seats", List(Seat)}, {"rolls", Commands.Sequence(Roll)},
})
local Round = Struct("DiceRound", {{"round", "u32"}, {"endTime", "time"}})
local Bet = Struct("DiceBet", {{"field", "u8"}, {"amount", "u32"}}) -- field: 0 small, 1 big, 2 triple
local Bets = Struct("DiceBets", {{"bets", List(Bet)}})
local Answer = Struct("DiceAnswer", {{"result", "u8"}, {"money", "u32"}, {"bets", List(Bet)}})
local OtherBet = Struct("DiceOtherBet", {{"seat", "u8"}, {"bet", Bet}})
local News = Struct("DiceNews", {{"news", Commands.Embedded{[1] = OtherBet, [2] = Seat}}})
local Result = Struct("DiceResult", {{"dice", Commands.Array("u8", 3)}, {"wins", List("i32")}, {"money", "u32"}})

-- A chat must be ended explicitly. It is in a global variable, because the game gets a new model after a lost connection.
local function closeChat()
    if DiceChat then DiceChat:Destrory() end
    DiceChat = nil
end

return function(row)
    local model = Commands.Model(row, {
        sends = {Bet = {3, Bets}, Shown = {7}},
        receives = {Table = {1, Table}, Round = {2, Round}, Answer = {4, Answer}, News = {5, News}, Result = {6, Result}},
    })

    function model:OpenChat()
        closeChat()
        DiceChat = PvMobile.LuaChatroomModel.create()
        DiceChat:InitModel(row.id)
        return DiceChat
    end

    function model:OnLeft(reason)
        self:Tell("Left", reason)
        closeChat()
        PvMobile.LuaRankingPanelV2.GetInstance():RunHide() -- the panel belongs to the stage, and would stay after the table has closed
    end

    function model:GetCustomStruct() return Setting:GetMemberList() end

    function model:GetOptimalTheme(themes)
        local best = ThemeInfoManager:Best(themes, PvMobile.LuaUserApp.GetInstance():GetMoney())
        return best and best.themeName
    end

    function model:GetLowerGate(themes)
        local cheapest = ThemeInfoManager:Cheapest(themes)
        return cheapest and cheapest.customStatus.minMoney
    end

    return model
end
