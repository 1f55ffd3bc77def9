-- The commands of the golden pig. They travel as JSON texts, so the structures only say which commands have a content, and what is in it.

local Commands = require "Lua.Connecter.Commands"

local State = Commands.Struct("GoldenPigState", {{"amount", "u32"}, {"brokenToday", "bool"}})
local Result = Commands.Struct("GoldenPigResult", {{"result", "u8"}, {"amount", "u32"}})

return function(row)
    local model = Commands.Model(row, {sends = {Ask = {1}, Break = {3}}, receives = {State = {2, State}, Result = {4, Result}}})

    function model:RequestStart()
        self.state = nil
        self:Send("Ask")
    end
    function model:OnState(state) self.state = state end

    return model
end
