-- The mahjong rooms.

LumoMjLayer = require("Lua.LumoMj.RoomsPage")(false)
