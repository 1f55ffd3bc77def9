-- Loads the models of games and services. It uses these keys of their rows in the catalogue:
--   model      name of the global variable that holds the model
--   modelFile  module that returns a function, which creates the model from the row. Without this key, the model has no commands
--   file       the page's script, below Lua/
--   opens      {table, function}: the function that builds the game's screen when the player has joined the game
-- The program runs this file again for each model, so it has no variables of its own. The games' rows are new whenever the player has
-- connected to the platform, and so are their models.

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

-- Returns the page's script. Also loads the model, because the page uses it.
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
