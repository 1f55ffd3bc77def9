-- The player's last mahjong games as a list, the latest first, for the pages that show them.

local Page = require "Lua.Connecter.Page"

local function games()
    local stored, list = PvMobile.PlayerInformation.GetInstance():StarTenRecordData(), {}
    for i = 0, math.huge do -- `stored` begins at key 0, with the oldest game
        if not stored[i] then return list end
        table.insert(list, 1, stored[i])
    end
end

local function fill(plate, game, width)
    Page.Text(plate, game.date, 24, 24, 29, {side = "left", colour = Page.DIM})
    Page.Text(plate, game.licensing, 24, width * 0.55, 29)
    local money = (game.money > 0 and "+" or "") .. Page.Money(game.money)
    Page.Text(plate, money, 26, width - 24, 29, {side = "right", colour = game.money < 0 and Page.RED or Page.GOLD})
end

return function(parent, x, y, width, height)
    Page.List(parent, x, y, width, height, {items = games, height = 64, fill = fill, empty = "還沒有麻將牌局的紀錄"})
end
