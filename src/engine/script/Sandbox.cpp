#include "engine/script/Sandbox.h"

#include "core/files/SafePath.h"
#include "engine/script/Binding.h"
#include "engine/script/LuaState.h"
#include "engine/script/ScriptEngine.h"
#include "engine/system/Files.h"

namespace engine::lua {
namespace {

// This script runs once in each new Lua state. `keep` removes all functions of a library except the named ones. `confined` wraps a function
// that opens or changes files, so that it accepts only the app's own files. It checks the path with `OwnPath`.
constexpr char kRules[] = R"lua(
local ownPath = ownPath
_G.ownPath = nil

local function keep(library, names)
    for name in pairs(library) do
        if not names:find(" " .. name .. " ", 1, true) then library[name] = nil end
    end
end
-- Returns `open`, limited to the app's own files. `writes` gets the other arguments, and returns true if the call may change the file.
local function confined(open, writes)
    return function(name, ...)
        local path = ownPath(tostring(name), writes(...))
        if path == "" then return nil, tostring(name) .. ": not among the app's files" end
        return open(path, ...)
    end
end
local function always() return true end
local function never() return false end

local load, loadfile, rename = load, loadfile, os.rename
_G.load = function(chunk, name, _, ...) return load(chunk, name, "t", ...) end
_G.loadstring = _G.load
_G.loadfile = confined(function(path) return loadfile(path, "t") end, never)
dofile = function(name) return assert(_G.loadfile(name))() end

-- With `newproxy`, scripts could define finalisers. An error in one would reach any native code that creates a table at that moment.
newproxy = nil
local file, methods = getmetatable(io.stdout), {}
for name, method in pairs(file) do
    if not name:find("^__") then methods[name] = method end
end
file.__index, file.__metatable = methods, false  -- `__index` was `file` itself, so scripts could get and change it

keep(debug, " traceback ")
keep(package, " loaded loaders preload seeall config path ")
keep(package.preload, " table.new table.clear ")
keep(jit, " version version_num on off flush status ")
keep(io, " open lines close type write stdout ")
keep(os, " time date clock difftime remove ")
io.open = confined(io.open, function(mode) return mode ~= nil and mode ~= "r" and mode ~= "rb" end)
io.lines = confined(io.lines, never)
os.remove = confined(os.remove, always)
os.rename = confined(function(from, to) return confined(function(path) return rename(from, path) end, always)(to) end, always)
)lua";

/// Returns the full path of a file that a script names, or an empty text if the script may not use it. Scripts may write files in the
/// writable folder, and read existing files there and in the search paths.
std::string OwnPath(const std::string& name, bool writes) {
    std::vector<std::string> folders = writes ? std::vector<std::string>() : Files::SearchPaths();
    folders.insert(folders.begin(), Files::WritablePath());
    for (const std::string& folder : folders) {
        const bool whole = folder.starts_with('/') && name.starts_with(folder);
        const std::string path = Velkor::SafePath(folder, std::string_view(name).substr(whole ? folder.size() : 0));
        if (!path.empty() && (writes || Files::Exists(path))) return path;
    }
    return {};
}

}

void CloseSandbox() {
    lua_State* state = Current();
    PushFunction(state, Static("ownPath", &OwnPath));
    lua_setglobal(state, "ownPath");
    if (!ScriptEngine::RunText(kRules, "sandbox")) throw ScriptError("scripts can't be confined");
}

}
