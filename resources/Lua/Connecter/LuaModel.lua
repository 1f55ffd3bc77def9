-- Names and loads the models of games and services, as the catalogue's rows have them:
--   model      the global that holds it
--   modelFile  a module that gives a function, which makes the model from the row; without one it has no commands
--   file       the script of the page, below Lua/
--   opens      {table, function} that builds a game's screen once it is joined
-- The program runs this file again for each model, so it keeps nothing itself. The rows are new at each login, and so are the models.

local Reload = require "Define.Reload"
local ToJson = require "Define.Json"

LuaModel = {}

local function modelOf(row)
    if not row.model then return nil end
    if not row.isLoaded then
        local Commands = require "Lua.Connecter.Commands"
        _G[row.model] = row.modelFile and Reload(row.modelFile)(row) or Commands.Model(row, {})
        row.isLoaded = true
    end
    return row.model
end

-- A page finds its model there when it runs.
local function fileOf(row)
    modelOf(row)
    return row.file
end

local function targetOf(row)
    return row.opens and ToJson{LuaTarget = {object = "", target = row.opens[1], func = row.opens[2]}}
end

function LuaModel:GetGameModelName(id) return modelOf(CrossGame:Row(id)) end
function LuaModel:GetGameFileName(id) return fileOf(CrossGame:Row(id)) end
function LuaModel:GetGameLuaTarget(id) return targetOf(CrossGame:Row(id)) end

function LuaModel:GetServiceModelName(service) return modelOf(CommonLobby:Row(service)) end
function LuaModel:GetServiceFileName(service) return fileOf(CommonLobby:Row(service)) end
function LuaModel:GetServiceLuaTarget(service) return targetOf(CommonLobby:Row(service)) end
