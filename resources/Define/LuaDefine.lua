-- The first script: it runs once at start-up, before any other. The program's classes are there already, in PvMobile.
--
--   local page = engine.Layer.Create()                      the module `engine` draws; see Gallery/Page.lua
--   Connecter:addLuaChildParam2("LobbyPage", page, 10)      hangs it on a node that the program has named
--   Connecter:OnLuaFunction("LobbyPage::Hide", nil)         calls what the program has named; OnLuaReturner gives an answer back
--   function LobbyPage:Update(argument) … end               a global table's function is how the program calls scripts

Connecter = PvMobile.LuaConnecter.GetInstance()

require "Define.GameApp"
