-- Adds parts of the app to the table: chat, marquee, rankings and missions.

local Page = require "Lua.Connecter.Page"

local IMG = "Lua/Dice/Img/"
local TABLE_BROADCASTS, CHAT_LINES = 2, 3

local function addChat(root, model)
    local chat = model:OpenChat()
    local lines = {}
    local label = Page.Text(root, "", 20, 866, 400, {side = "left", width = 210, name = "chat"})
    root:Every("chat", 0.3, function()
        local line = DiceChat == chat and chat:GetIfHasMessage() -- the chat ends before the page has finished sliding out
        if not line or line.type < 0 then return end
        lines[#lines + 1] = line.message
        if #lines > CHAT_LINES then table.remove(lines, 1) end
        label:SetText(table.concat(lines, "\n"))
    end)
end

local function addMarquee(root, gameId)
    local marquee = PvMobile.LuaBroadcastView.create()
    Page.Hold(root, marquee, 0, 0):SetLocalZ(10)
    marquee:InitView(TABLE_BROADCASTS, gameId)
    marquee:SetViewPos(0.5, 0.85) -- above the past rolls
    root:Every("marquee", 1, function() marquee:CheckBroadcastMessage() end)
end

return function(root, model)
    local row = model.row
    addChat(root, model)
    addMarquee(root, row.gameId)

    Page.PictureButton(root, IMG .. "Ranking", 1000, 594, function()
        local rankings = PvMobile.LuaRankingPanelV2.GetInstance()
        if not rankings:HasRank(row.id) then return Page.Tell("目前沒有進行中的競賽。") end
        rankings:RunHide()
        rankings:RunShow(row.id, row.layer)
    end, "ranking")
    local missions = PvMobile.LuaMissionLayer.GetInstance()
    missions:SendRequestPrizeActivity(row.id)
    Page.PictureButton(root, IMG .. "Mission", 1084, 594, function()
        if not missions:GetIsHavePrizeActivity(row.id) then return Page.Tell("任務尚未開啟") end
        missions:ShowMission(row.id)
    end, "missions")
end
