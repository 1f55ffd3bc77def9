-- Converts a value to a JSON text. Scripts pass lists to the program in this form.
--   local ToJson = require "Define.Json"
--   ToJson{name = "Big Two", layers = {31}}   --> {"layers":[31],"name":"Big Two"}
-- A table is written as a list if it is empty or has the key 1.

local function quote(text)
    return '"' .. text:gsub('[%c"\\]', function(c) return string.format("\\u%04x", c:byte()) end) .. '"'
end

local function ToJson(value)
    if type(value) == "string" then return quote(value) end
    if type(value) ~= "table" then return value == nil and "null" or tostring(value) end

    local parts = {}
    if value[1] ~= nil or next(value) == nil then
        for i, item in ipairs(value) do parts[i] = ToJson(item) end
        return "[" .. table.concat(parts, ",") .. "]"
    end
    for key, item in pairs(value) do parts[#parts + 1] = quote(tostring(key)) .. ":" .. ToJson(item) end
    table.sort(parts)
    return "{" .. table.concat(parts, ",") .. "}"
end

return ToJson
