-- Draws the page with the mahjong rooms. Returns the table whose functions the program calls. `isAlone` is true while an app store reviews
-- the app: the page then has no close button, and no button for the contests.

local Page = require "Lua.Connecter.Page"
local Rooms = require "Lua.LumoMj.Rooms"

local NAME, IMG = "LumoMJMainLayer", "Lua/LumoMj/Img/"
local CONTESTS = 37 -- number of the page with the mahjong contests
local PER_PAGE, CELL_STEP, CELL_Y, LOOKS = 4, 256, 290, 4

return function(isAlone)
    local root = Page.Root(NAME)
    local cells = Page.Group(root)
    local rooms, first = {}, 1
    local takesTaps = true -- false from the choice of a room until joining it fails, or the player leaves it

    local function choose(choice)
        if not takesTaps then return end
        takesTaps = false
        Connecter:OnLuaFunction(NAME .. "::OnClickAutoPlay", choice)
    end

    local function addCell(index, x)
        local room = rooms[index]
        local refusal = Rooms.Refusal(room)
        local look = (index - 1) % LOOKS + 1
        local cell = Page.PictureButton(cells, IMG .. (refusal and "Closed" or "Room" .. look), x, CELL_Y, function()
            Page.Click()
            if Rooms.IsWorthTrying(room) then choose(Rooms.ChoiceOf(room, rooms)) end
        end, "room" .. index)
        Page.Picture(cell, IMG .. "Sign" .. look .. ".png", 120, 278):SetOpacity(refusal and 90 or 255)
        Page.Box(cell, "Inset", 14, 14, 212, 196)
        Page.Text(cell, room.serverTitle, 32, 120, 180, {colour = refusal and Page.DIM or Page.WHITE})
        Page.Shrink(Page.Text(cell, Rooms.Stakes(room), 25, 120, 138, {colour = Page.GOLD}), 200)
        Page.Text(cell, Rooms.Pace(room), 20, 120, 103)
        Page.Text(cell, Rooms.Rules(room), 20, 120, 73)
        Page.Text(cell, Rooms.Limits(room), 19, 120, 39, {colour = Page.DIM})
        if refusal then Page.Text(Page.Picture(cell, IMG .. "Refusal.png", 120, 278), refusal, 26, 110, 25, {colour = Page.RED}) end
    end

    local function showCells()
        cells:RemoveAllChildren()
        if first > #rooms then first = 1 end
        local last = math.min(#rooms, first + PER_PAGE - 1)
        for index = first, last do addCell(index, Page.WIDTH / 2 + (index - (first + last) / 2) * CELL_STEP) end
        if #rooms == 0 then Page.Text(cells, "目前沒有開放的廳館", 30, Page.WIDTH / 2, CELL_Y, {colour = Page.DIM}) end

        local function addArrow(name, x, step)
            Page.PictureButton(cells, IMG .. name, x, CELL_Y, function()
                Page.Click()
                first = first + step
                showCells()
            end, name:lower())
        end
        if first > 1 then addArrow("Previous", 32, -PER_PAGE) end
        if last < #rooms then addArrow("Next", Page.WIDTH - 32, PER_PAGE) end
    end

    -- Chooses the normal rooms that the player can enter, or else the contest rooms that they can enter. If there are none, chooses the
    -- cheapest room for which the player has too little money, so that the program offers coins. A player with too much money for every room
    -- gets a message.
    local function quickStart()
        local plain, contests, other = {}, {}, nil
        for _, room in ipairs(rooms) do
            if Rooms.MayEnter(room) then
                local kind = room.isContest and contests or plain
                kind[#kind + 1] = room
            elseif room.isJoinable and (not other or Rooms.Refusal(other) ~= Rooms.TOO_DEAR) then
                other = room
            end
        end
        local chosen = #plain > 0 and plain or #contests > 0 and contests or {other}
        if #chosen == 0 or Rooms.IsWorthTrying(chosen[1]) then choose(Rooms.Choice(chosen)) end
    end

    Page.Picture(root, IMG .. "Title.png", Page.WIDTH / 2, 506)
    Page.Button(root, "Main", "快速開始", Page.WIDTH / 2 + (isAlone and 0 or 130), 62, quickStart, "quickStart")
    if not isAlone then
        Page.Button(root, "Go", "麻將比賽", Page.WIDTH / 2 - 130, 62, function()
            if takesTaps then Connecter:OnLuaFunction(NAME .. "::OnClickButton", CONTESTS) end
        end, "contests")
        Page.CloseButton(root, Page.WIDTH - 92, 506, function()
            if takesTaps then Page.Leave(NAME) end
        end)
    end

    return {
        Update = Rooms.Watch(root, function() return Rooms.List(NAME) end, function(listed)
            rooms = listed
            showCells()
        end),
        OpenTouchThemeFlag = function() takesTaps = true end, -- the program may also call this after the page has closed
    }
end
