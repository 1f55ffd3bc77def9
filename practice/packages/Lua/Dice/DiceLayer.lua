-- The page of the game Dice. The app has already joined the best room when it calls `Open`.

local Page = require "Lua.Connecter.Page"
local Reload = require "Define.Reload"

local OpenTable = Reload "Lua.Dice.Table"

DiceLayer = {}
function DiceLayer:Open(scaleFactor) OpenTable(Page.Root("DiceLayer"), DiceModel) end
