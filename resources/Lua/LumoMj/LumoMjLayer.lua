-- The page with the mahjong rooms.

LumoMjLayer = require("Lua.LumoMj.RoomsPage")(false)
