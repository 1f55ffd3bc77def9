-- The first script. It runs once, when the app starts. Scripts find the program's classes in the table `PvMobile`. For example:
--
--   local page = engine.Layer.Create()                   creates a node. Gallery/Page.lua shows what else the module `engine` can do
--   Connecter:addLuaChildParam2("LobbyPage", page, 10)   adds it to a node that the program has registered as "LobbyPage"
--   Connecter:OnLuaFunction("LobbyPage::Hide", nil)      calls a function that the program has registered
--   Connecter:OnLuaReturner("LobbyPage::Size", nil)      the same for a function that returns something
--   function LobbyPage:Update(argument) … end            can be called by the program, because LobbyPage is a global table

Connecter = PvMobile.LuaConnecter.GetInstance()

require "Define.GameApp"
