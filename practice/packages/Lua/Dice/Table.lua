-- The dice table. The platform's room rolls the dice and pays. This script shows its results and sends the player's bets.

local Page = require "Lua.Connecter.Page"
local Reload = require "Define.Reload"

local AddLent = Reload "Lua.Dice.Lent"
local Recharge = Reload "Lua.Dice.Recharge"

local IMG, SOUND = "Lua/Dice/Img/", "Lua/Dice/Sound/"
local SMALL, BIG, TRIPLE = 0, 1, 2
local FIELDS = {[SMALL] = {"Small", 290}, [TRIPLE] = {"Triple", 568}, [BIG] = {"Big", 846}}
local CHIPS = {1, 5, 10} -- multiples of the least bet
local OTHER_BET, SEAT_CHANGE = 1, 2
local REFUSALS = {"這一局已經停止下注", "超出這一桌的下注上限"}
local TOO_POOR = 3
local ROLLS_SHOWN = 10

local function fieldOf(dice)
    if dice[1] == dice[2] and dice[2] == dice[3] then return TRIPLE end
    return dice[1] + dice[2] + dice[3] <= 10 and SMALL or BIG
end

local function secondsUntil(time)
    local year, month, day, hour, min, sec = time:match("(%d+)-(%d+)-(%d+) (%d+):(%d+):(%d+)")
    return os.time{year = year, month = month, day = day, hour = hour, min = min, sec = sec} - Page.User():GetServerTime()
end

-- The app calls this function by its name when the animation ends.
DiceTable = {OnShaken = function() engine.Send("Dice.Shaken") end}

return function(root, model)
    local layerName = model.row.layerName
    local limits, seats, rolls = nil, {}, {}
    local isOpen, chip, own, others, lastBets, roundBets, result = false, 1, {}, {}, {}, {}, nil
    local unanswered = 0 -- number of bet commands without an answer yet, whose bets may still count for this round

    Page.Picture(root, IMG .. "Table.png", 568, 320)
    Page.PictureButton(root, IMG .. "Leave", 52, 594, function() Page.Leave(layerName) end, "leave")
    local status = Page.Text(root, "請稍候…", 28, 568, 338, {colour = Page.GOLD, name = "status"})
    local diceView, seatView, rollView = Page.Group(root, 568, 410), Page.Group(root, 70, 440), Page.Group(root, 352, 500)
    local fieldView, betView, chipView, againView = Page.Group(root), Page.Group(root), Page.Group(root, 568, 56), Page.Group(root, 960, 56)
    AddLent(root, model)

    local purse = Page.Box(root, "Inset", 30, 30, 220, 52)
    Page.Picture(purse, IMG .. "Coin.png", 28, 26)
    local money, roll = Page.User():GetMoney(), PvMobile.LuaRollNumber.create()
    Page.Hold(root, roll, 0, 0)
    roll:InitWithLabel(Page.Text(purse, "", 26, 206, 26, {side = "right", colour = Page.GOLD, name = "purse"}))
    roll:SetRollSecond(money, money) -- DirectSetNumber would show leading zeros
    Page.PictureButton(root, IMG .. "Refill", 312, 56, function() Connecter:OnLuaEvent(layerName .. "::OnClickRefillCoin", nil) end, "refill")

    local function setMoney(now, seconds)
        roll:SetRollSecond(money, now, seconds)
        roll:Start()
        money = now
    end

    -- Adds a button, or a grey picture of it if it can't be used now.
    local function addButton(parent, picture, x, y, isUsable, onClick, name)
        if isUsable then return Page.PictureButton(parent, IMG .. picture, x, y, onClick, name) end
        return Page.Hold(parent, PvMobile.LuaMoss2dORVEL.CreateGraySprite(IMG .. picture .. "_Normal.png", 0.8), x, y)
    end

    local send

    local wasAgainUsable -- true if the button "again" could be used when it was last drawn; nil before that

    -- Shows the button that repeats the last bets. It can only be used while the player has no bet in this round.
    local function showAgain()
        local isUsable = isOpen and #lastBets > 0 and #roundBets == 0 and unanswered == 0
        if isUsable == wasAgainUsable then return end -- keeps the button, which may be under a finger
        wasAgainUsable = isUsable
        againView:RemoveAllChildren()
        addButton(againView, "Again", 0, 0, isUsable, function() send(lastBets) end, "again")
    end

    function send(bets)
        local sum = 0
        for _, bet in ipairs(bets) do sum = sum + bet.amount end
        if sum > money then return Recharge(layerName, sum - money) end
        model:Send("Bet", {bets = bets})
        unanswered = unanswered + 1
        showAgain()
    end

    -- Bets can arrive while a finger is on a button. A new button in its place wouldn't get the tap, so this only changes the texts.
    local function showBets()
        betView:RemoveAllChildren()
        for field, look in pairs(FIELDS) do
            if own[field] then Page.Text(betView, "我 " .. Page.Money(own[field]), 26, look[2], 182, {colour = Page.GOLD}) end
            if others[field] then Page.Text(betView, "其他玩家 " .. Page.Money(others[field]), 18, look[2], 150) end
        end
        showAgain()
    end

    local function showFields(winner)
        fieldView:RemoveAllChildren()
        for field, look in pairs(FIELDS) do
            local x = look[2]
            local function bet() send{{field = field, amount = CHIPS[chip] * limits.minBet}} end
            if field == winner then
                local pulse = engine.Sequence{engine.ScaleTo(0.2, 1.06), engine.ScaleTo(0.2, 1)}
                Page.Picture(fieldView, IMG .. look[1] .. "_Normal.png", x, 218):Run(engine.Repeat(pulse, 3))
            else
                addButton(fieldView, look[1], x, 218, isOpen, bet, "bet" .. look[1])
            end
        end
        showBets()
    end

    local function showChips()
        chipView:RemoveAllChildren()
        for i, times in ipairs(CHIPS) do
            local button = Page.PictureButton(chipView, IMG .. "Chip" .. i, (i - 2) * 104, i == chip and 10 or 0, function()
                chip = i
                Page.Click()
                showChips()
            end, "chip" .. i)
            button:SetScale(i == chip and 1.1 or 0.85)
            local value = times * limits.minBet
            Page.Text(button, value >= 1000 and value / 1000 .. "K" or value, 20, 42, 42, {colour = Page.DARK})
        end
    end

    local function showSeats(wins)
        seatView:RemoveAllChildren()
        local line = 0
        for seat = 0, 5 do
            if seats[seat] then
                local win = wins and wins[seat + 1] or 0
                local name = Page.Text(seatView, seats[seat], 20, 0, -line * 24, {side = "left", colour = seat == limits.ownSeat and Page.GOLD or Page.WHITE})
                Page.Shrink(name, 130)
                if win ~= 0 then
                    local look = {side = "right", colour = win > 0 and Page.GOLD or Page.RED}
                    Page.Shrink(Page.Text(seatView, (win > 0 and "+" or "") .. Page.Money(win), 20, 230, -line * 24, look), 95)
                end
                line = line + 1
            end
        end
    end

    local function showRolls()
        rollView:RemoveAllChildren()
        diceView:RemoveAllChildren()
        while #rolls > ROLLS_SHOWN do table.remove(rolls, 1) end
        for i, dice in ipairs(rolls) do Page.Picture(rollView, IMG .. "Past" .. FIELDS[fieldOf(dice)][1] .. ".png", (i - 1) * 48, 0) end
        for i, pips in ipairs(rolls[#rolls] or {}) do Page.Picture(diceView, IMG .. "Die" .. pips .. ".png", (i - 2) * 104, 0) end
    end

    local function showResult()
        if not result then return end
        local dice, win = result.dice, result.wins[limits.ownSeat + 1]
        rolls[#rolls + 1] = dice
        showRolls()
        showFields(fieldOf(dice))
        showSeats(result.wins)
        setMoney(result.money, 1)
        local outcome = win > 0 and "・贏得 " .. Page.Money(win) or win < 0 and "・輸了 " .. Page.Money(-win) or ""
        status:SetText(("%d 點%s"):format(dice[1] + dice[2] + dice[3], outcome))
        if win ~= 0 then Page.Play(SOUND .. (win > 0 and "Win.mp3" or "Loss.mp3")) end
        model:Send("Shown")
        result = nil
    end
    engine.Listen(root, "Dice.Shaken", showResult)

    model:Listen(root, "Table", function(part)
        limits = part
        for _, seat in ipairs(part.seats) do seats[seat.seat] = seat.nickname end
        for _, past in ipairs(part.items) do rolls[#rolls + 1] = past.dice end
        if not part.header.ended then return end
        showChips()
        showSeats()
        showRolls()
        showFields()
    end)

    model:Listen(root, "Round", function(round)
        showResult()
        lastBets = #roundBets > 0 and roundBets or lastBets
        isOpen, own, others, roundBets, unanswered = true, {}, {}, {}, 0
        showFields()
        showSeats()

        -- If the time left can't be right, count down the whole betting time.
        local left = secondsUntil(round.endTime)
        if left < 0 or left > limits.betSeconds then left = limits.betSeconds end
        local function count()
            status:SetText(("第 %d 局・請下注，還有 %d 秒"):format(round.round, left))
            left = math.max(0, left - 1)
        end
        count()
        status:Every("count", 1, count)
    end)

    model:Listen(root, "Answer", function(answer)
        unanswered = math.max(0, unanswered - 1)
        if answer.result ~= 0 then
            showAgain()
            if answer.result == TOO_POOR then return Recharge(layerName, limits.minBet) end
            local text = REFUSALS[answer.result] or "下注失敗"
            if result then return status:SetText(text) end -- a message box would cover the dice, which are still rolling
            return Page.Tell(text)
        end
        -- The bets were accepted. The money of a refusal isn't shown: it may already include a win that the dice haven't shown yet.
        setMoney(answer.money, 0)
        for _, bet in ipairs(answer.bets) do
            roundBets[#roundBets + 1] = bet
            own[bet.field] = (own[bet.field] or 0) + bet.amount
        end
        Page.Play(SOUND .. "Chip.mp3")
        showBets()
    end)

    model:Listen(root, "News", function(news)
        local content = news.content
        if news.commandType == OTHER_BET then
            others[content.bet.field] = (others[content.bet.field] or 0) + content.bet.amount
            showBets()
        elseif news.commandType == SEAT_CHANGE then
            seats[content.seat] = content.nickname ~= "" and content.nickname or nil
            showSeats()
        end
    end)

    model:Listen(root, "Result", function(rolled)
        isOpen, result = false, rolled
        status:EndTimer("count")
        status:SetText("停止下注")
        showFields()
        diceView:RemoveAllChildren()
        Page.Play(SOUND .. "Shake.mp3")
        local animations = PvMobile.LuaFlickAnimation.GetInstance()
        animations:FlickPlayWithCallback(diceView, 0, false, IMG .. "Shake.flick", "DiceTable", "OnShaken")
        animations:SetPosition{x = 0, y = 0}
    end)
end
