-- Called when the player has too little money. Offers a product that they can buy at once. If there is none, a message box leads to the
-- store.

local Page = require "Lua.Connecter.Page"

return function(layerName, missing)
    if PvMobile.LuaCollapseView.GetInstance():Show(missing, true) then return end
    Page.Ask("財產不足，\n按「確認」立即補充吧！", function() Connecter:OnLuaEvent(layerName .. "::OnClickRefillCoin", nil) end)
end
