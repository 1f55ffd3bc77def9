-- The page with the mahjong rooms while an app store reviews the app.

LumoMjLayer = require("Lua.LumoMj.RoomsPage")(true)
