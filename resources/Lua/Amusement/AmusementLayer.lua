-- The page of the side games. It downloads a game's new packages before it opens the game, because the game's page doesn't look for new ones
-- if the player comes from here.

local Page = require "Lua.Connecter.Page"
local SideGames = require "Lua.Amusement.SideGames"

local IN_A_ROW, WIDTH, HEIGHT = 4, 268, 256

local isLocked = false -- true from a tap on a game until it opens or fails to open

AmusementLayer = {}
function AmusementLayer:SetCellLock(locked) isLocked = locked end
function AmusementLayer:Destroy() end

local root = Page.Frame("AmusementLayer", "Lua/Amusement/Img/Title.png")
engine.Listen(root, "COMMON_LOBBY_EVENT_CHANGELAYER_FAIL", function() isLocked = false end)

-- The result of a download comes as an event. If the player has left the page in the meantime, the event has no listener, and no game
-- opens.
engine.Listen(root, "Amusement.Fetched", function(game, isThere)
    if isThere then return engine.Send(game.event, game.argument) end
    isLocked = false
    Page.Tell(PvMobile.LuaResourceManager.GetInstance():WhyFailed("遊戲下載失敗，\n請確認網路環境後再試一次。"))
end)

local function open(game)
    if isLocked then return end
    isLocked = true
    Page.Click()
    local function fetched(isThere) engine.Send("Amusement.Fetched", game, isThere) end
    if game.files then Page.Fetch("Amusement", game.files, fetched) else fetched(true) end
end

local games = SideGames()
local rows = math.ceil(#games / IN_A_ROW)
local grid = Page.Group(root, Page.WIDTH / 2, 280)
grid:SetScale(math.min(1, 2 / math.max(rows, 1)))
for i, game in ipairs(games) do
    local row, column = math.floor((i - 1) / IN_A_ROW), (i - 1) % IN_A_ROW
    local inRow = math.min(IN_A_ROW, #games - row * IN_A_ROW)
    local x, y = (column - (inRow - 1) / 2) * WIDTH, ((rows - 1) / 2 - row) * HEIGHT
    Page.PictureButton(grid, game.cell .. "_Side", x, y, function() open(game) end, "cell" .. game.layer)
end
if #games == 0 then Page.Text(grid, "目前沒有開放的小遊戲", 30, 0, 0, {colour = Page.DIM}) end
