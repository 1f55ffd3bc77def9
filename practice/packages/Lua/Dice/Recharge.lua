-- Too little money: the quick offer where there is one, else the way to the store.

local Page = require "Lua.Connecter.Page"

return function(layerName, missing)
    if PvMobile.LuaCollapseView.GetInstance():Show(missing, true) then return end
    Page.Ask("財產不足，\n按「確認」立即補充吧！", function() Connecter:OnLuaEvent(layerName .. "::OnClickRefillCoin", nil) end)
end
