-- The mahjong rooms while a store reviews the app: they are its whole lobby.

LumoMjLayer = require("Lua.LumoMj.RoomsPage")(true)
