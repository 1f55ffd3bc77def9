-- The page with the mahjong rooms while an app store reviews the app. It is the whole lobby then.

LumoMjLayer = require("Lua.LumoMj.RoomsPage")(true)
