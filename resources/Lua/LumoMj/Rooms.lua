-- What the pages with mahjong rooms have in common: the list of the rooms, their texts, and the player's choice.

local Page = require "Lua.Connecter.Page"
local ToJson = require "Define.Json"

local Rooms = {}

local FRIENDS = "好友廳" -- the room for friends' tables, which has a page of its own
Rooms.TOO_DEAR = "財產不足"

function Rooms.MayEnter(room) return not Rooms.Refusal(room) end

-- Returns the rooms, cheapest first. If there is a function `fits(room)`, only those for which it returns true.
function Rooms.List(layerName, fits)
    local rooms = {}
    for _, room in ipairs(Connecter:OnLuaReturner(layerName .. "::GetThemeList", nil).list) do
        if room.themeInfo.themeTitle ~= FRIENDS and (not fits or fits(room)) then
            room.place = #rooms
            rooms[#rooms + 1] = room
        end
    end
    table.sort(rooms, function(a, b)
        if a.dei ~= b.dei then return a.dei < b.dei end
        return a.place < b.place
    end)
    return rooms
end

-- Calls `show` with the result of `list`. Returns a function that does this again if rooms have come or gone, if their names, stakes or
-- limits have changed, or if the player can now enter other rooms than before. It can be called in every frame, and checks the rooms once
-- a second.
function Rooms.Watch(root, list, show)
    local shown, isDue = nil, true
    root:Every("rooms", 1, function() isDue = true end)
    local function update()
        if not isDue then return end
        isDue = false
        local rooms, marks = list(), {}
        for i, room in ipairs(rooms) do marks[i] = ToJson{room.serverTitle, Rooms.Stakes(room), Rooms.Limits(room), Rooms.Refusal(room) or ""} end
        local mark = table.concat(marks)
        if mark ~= shown then show(rooms) end
        shown = mark
    end
    update()
    return update
end

function Rooms.Stakes(room) return Page.Money(room.dei) .. " 底 / " .. Page.Money(room.score) .. " 台" end
function Rooms.Pace(room) return (room.roundNum > 0 and room.roundNum or "1/4") .. " 圈・每手 " .. (room.time[1] or 0) .. " 秒" end

function Rooms.Rules(room)
    local rules = {}
    if room.isContest then rules[#rules + 1] = "積分賽" end
    if room.enableGoldCard then rules[#rules + 1] = "金牌" end
    if room.isChangeThree then rules[#rules + 1] = "換三張" end
    return #rules > 0 and table.concat(rules, "・") or "標準玩法"
end

function Rooms.Limits(room)
    if room.maxMoney > 0 then return Page.Money(room.minMoney) .. " – " .. Page.Money(room.maxMoney) end
    return Page.Money(room.minMoney) .. " 以上"
end

-- Returns why the player can't enter the room, or nil if they can.
function Rooms.Refusal(room)
    if not room.isJoinable then return "暫停開放" end
    local money = Page.User():GetMoney() -- may have changed since the list was made
    if money < room.minMoney then return Rooms.TOO_DEAR end
    return room.maxMoney > 0 and money > room.maxMoney and "財產超過上限" or nil
end

-- Returns the choice as the program needs it. The program tries to join these rooms in this order.
function Rooms.Choice(rooms) return ToJson{BasicThemeDataList = {list = rooms}} end

-- Returns the choice for a tap on a room: this room, and then those with the same stakes and rules that the player can enter.
function Rooms.ChoiceOf(room, rooms)
    local chosen = {room}
    for _, other in ipairs(rooms) do
        local isAlike = other.dei == room.dei and other.score == room.score and Rooms.Pace(other) == Rooms.Pace(room) and Rooms.Rules(other) == Rooms.Rules(room)
        if other ~= room and isAlike and Rooms.MayEnter(other) then chosen[#chosen + 1] = other end
    end
    return Rooms.Choice(chosen)
end

-- Returns true if the player can enter the room. Also returns true if they only have too little money, because the program then offers
-- them coins. Otherwise, shows the player why they can't enter, and returns false.
function Rooms.IsWorthTrying(room)
    local refusal = Rooms.Refusal(room)
    if not refusal or refusal == Rooms.TOO_DEAR then return true end
    Page.Tell(room.serverTitle .. "：" .. refusal .. "。")
    return false
end

return Rooms
