-- Describes the commands that a game or service sends and receives. List the members of a structure in the order in which they are sent:
--
--   local Bet = Commands.Struct("DiceBet", {{"field", "u8"}, {"amount", "u32"}})
--   local Bets = Commands.Struct("DiceBets", {{"bets", Commands.List(Bet)}})
--   local model = Commands.Model(row, {sends = {Bet = {3, Bets}}, receives = {Opened = {2, Round}, Closed = {7}}})
--   model:Send("Bet", {bets = {{field = 1, amount = 100}}})
--   function model:OnOpened(round) … end                   is called when the command arrives
--   model:Listen(node, "Opened", function(round) … end)    is called after that, as long as the node exists
--
-- If the catalogue's row has `json = true`, the same tables are sent and received as JSON texts.

local ToJson = require "Define.Json"

local Commands = {}

local SCALARS = {bool = 1, i16 = 2, i32 = 3, u32 = 4, u8 = 5, u16 = 6, double = 7, float = 8, text = 9, wide = 10, time = 13}
local STRUCT, EMBEDDED, LIST, ARRAY, SEQUENCE = 0, 31, 50, 65, 81

-- Returns the description of a member's type. `code` is the program's number for it, and `pack` converts a value before it is sent.
local function kindOf(kind)
    if type(kind) == "table" then return kind end
    return {code = assert(SCALARS[kind], "no such kind of member"), pack = function(value) return value end}
end

-- Describes a structure. It becomes a global table with this name, because the program asks that table for the members.
function Commands.Struct(name, members)
    local struct = {code = STRUCT, name = name, kinds = {}}
    local described = {}
    for i, member in ipairs(members) do
        local kind = kindOf(member[2])
        struct.kinds[member[1]] = kind
        described[i] = {order = i, memberType = kind.code, memberName = member[1]}
    end
    local description = ToJson{LuaSructDefine = {structName = name, memberList = described}}

    function struct:GetMemberList() return description end
    function struct:GetMemberStruct(member) return (self.kinds[member].element or self.kinds[member]).name end
    function struct:GetArraySize(member) return self.kinds[member].count end

    function struct.pack(value)
        local list = {}
        for _, member in ipairs(members) do
            local kind = struct.kinds[member[1]]
            local own = kind.isInline and value or value[member[1]]
            -- The program would leave out a missing member, and the platform would read all later members wrongly.
            assert(own ~= nil, name .. " lacks " .. member[1])
            if kind.count then
                assert(#own == kind.count, name .. " has another number of " .. member[1])
                for i = 1, kind.count do list[#list + 1] = {memberType = kind.element.code, member = kind.element.pack(own[i])} end
            else
                list[#list + 1] = {memberType = kind.code, member = kind.pack(own)}
            end
        end
        return {memberList = list}
    end

    _G[name] = struct
    return struct
end

local function packAll(kind, values)
    local packed = {}
    for i, value in ipairs(values) do packed[i] = kind.pack(value) end
    return packed
end

local function elementOf(kind)
    kind = kindOf(kind)
    assert(kind.code <= SCALARS.wide, "no array can hold this kind")
    return kind
end

-- An array of any length. Its length is sent in front of it.
function Commands.List(kind)
    local element = elementOf(kind)
    return {code = LIST + element.code, element = element, pack = function(values) return packAll(element, values) end}
end

-- An array that always has `count` elements. If it is received, its wide texts are objects, which `tostring` converts.
function Commands.Array(kind, count)
    local element = elementOf(kind)
    return {code = ARRAY + element.code, element = element, count = count}
end

-- A command inside another one. `structs` has the structure of each possible command, by its code. In the script's table, `commandType` and
-- `content` are beside the other members. The name of this member isn't used.
function Commands.Embedded(structs)
    local function pack(value) return {commandType = value.commandType, content = structs[value.commandType].pack(value.content)} end
    return {code = EMBEDDED, isInline = true, structs = structs, pack = pack}
end

local Header = Commands.Struct("SequenceHeader", {{"serialNumber", "u32"}, {"ended", "bool"}, {"itemCount", "u16"}})

-- One part of a list that may be too long for one command. After the last part, there can be one more structure,
-- `extends`. In the script's table, `header`, `items` and `extends` are beside the other members. The name of this
-- member isn't used.
function Commands.Sequence(item, extends)
    local function pack(value)
        local header = {serialNumber = value.header.serialNumber, ended = value.header.ended, itemCount = #value.items}
        local ending = extends and header.ended and extends.pack(value.extends) or nil
        return {header = Header.pack(header), items = packAll(item, value.items), extends = ending}
    end
    return {code = SEQUENCE, isInline = true, item = item, extends = extends, pack = pack}
end

-- Models

local Model = {}
Model.__index = Model

-- Creates a model. `row` is the row of the game or service in the catalogue. The tables `sends` and `receives` have entries such as
-- Bet = {3, structure}, without a structure if the command has no content. `sendsFor` is only for commands that travel on another game's
-- connection: it is that game's id.
function Commands.Model(row, commands)
    local model = setmetatable({row = row, sends = commands.sends or {}, received = {}, sendsFor = commands.sendsFor or row.id or 0}, Model)
    for name, command in pairs(commands.receives or {}) do model.received[command[1]] = {name = name, struct = command[2]} end
    return model
end

function Model:Send(name, content)
    local code, struct = unpack(self.sends[name])
    local sender = self.row.id and "_1_" .. self.row.id or "_2_" .. self.row.pokerServiceType
    local command = {type = self.sendsFor, commandType = code}
    if self.row.json then
        command.content = struct and ToJson(content)
        Connecter:OnLuaFunction("LuaCommandModel::SendLuaJsonCommand" .. sender, command)
    else
        command.memberList = struct and struct.pack(content)
        Connecter:OnLuaFunction("LuaCommandModel::SendLuaCommand" .. sender, command)
    end
end

function Model:Tell(name, content) engine.Send(self.row.model .. "." .. name, content) end
function Model:Listen(node, name, listener) engine.Listen(node, self.row.model .. "." .. name, listener) end

-- Functions that the program calls

function Model:GetCommandStruct(code)
    local command = self.received[code]
    return command and (command.struct and command.struct.name or "")
end

local function memberOf(model, code, memberCode)
    for _, kind in pairs(model.received[code].struct.kinds) do
        if kind.code == memberCode then return kind end
    end
end

function Model:GetSubCommandStruct(codes)
    local struct = memberOf(self, codes.type, EMBEDDED).structs[codes.subType]
    return struct and struct.name
end

function Model:GetSequenceItems(code) return memberOf(self, code, SEQUENCE).item:GetMemberList() end

function Model:GetSequenceExtends(code)
    local extends = memberOf(self, code, SEQUENCE).extends
    return extends and extends:GetMemberList()
end

function Model:OnLuaCommand(command)
    local name, content = self.received[command.commandType].name, command.content
    if self.row.json and content then content = engine.FromJson(content) end
    if self["On" .. name] then self["On" .. name](self, content) end
    self:Tell(name, content)
end

-- For services only. The program calls RequestStart after each sign-in. If the service is unavailable then, or becomes unavailable before
-- it has answered, RequestStart is called again when the service is back. A model that needs data requests it there. RequestStop and
-- CheckService are never called.
function Model:RequestStart() end
function Model:RequestStop() end
function Model:CheckService() return true end

-- For games only. Pages can listen to "Joined", "JoinFailed", "Left" and "FoundThemes". The model of a game with rooms of its own must add
-- these functions. If the game's row in the catalogue has `isNew = true`, its page joins a room itself, and only needs GetCustomStruct.
--   GetCustomStruct()         returns the member list of the settings that only this game's rooms have
--   GetOptimalTheme(themes)   returns the name of the room that the app joins, or nil
--   GetLowerGate(themes)      returns the least money for any of the rooms
function Model:OnJoined() self:Tell("Joined") end
function Model:OnJoinFailed(result) self:Tell("JoinFailed", result) end
function Model:OnLeft(reason) self:Tell("Left", reason) end
function Model:OnFoundThemes(themes) self:Tell("FoundThemes", themes) end

return Commands
