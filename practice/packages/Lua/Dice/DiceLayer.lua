-- The dice game behind the first row: the program has joined the best room before it calls this.

local Page = require "Lua.Connecter.Page"
local Reload = require "Define.Reload"

local OpenTable = Reload "Lua.Dice.Table"

DiceLayer = {}
function DiceLayer:Open(scaleFactor) OpenTable(Page.Root("DiceLayer"), DiceModel) end
