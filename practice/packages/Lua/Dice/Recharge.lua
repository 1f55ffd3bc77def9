-- Called when the player has too little money. Shows the quick offer if there is one, or else a message box that leads to the store.

local Page = require "Lua.Connecter.Page"

return function(layerName, missing)
    if PvMobile.LuaCollapseView.GetInstance():Show(missing, true) then return end
    Page.Ask("財產不足，\n按「確認」立即補充吧！", function() Connecter:OnLuaEvent(layerName .. "::OnClickRefillCoin", nil) end)
end
