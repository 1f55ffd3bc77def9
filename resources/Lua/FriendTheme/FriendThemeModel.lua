-- The commands with which friends find their mahjong table. They share a connection with those of the game, which doesn't use the codes 240
-- to 244. The mahjong table also handles code 138, OwnerDecided.

local Commands = require "Lua.Connecter.Commands"

local MAHJONG = 9

local Stakes = Commands.Struct("FriendStakes", {{"dei", "u32"}, {"tai", "u32"}, {"rounds", "u8"}})
local Number = Commands.Struct("FriendNumber", {{"number", "u32"}})
local Table = Commands.Struct("FriendTable", {{"result", "u8"}, {"number", "u32"}, {"dei", "u32"}, {"tai", "u32"}, {"rounds", "u8"}})
local Seats = Commands.Struct("FriendSeats", {{"nicknames", Commands.List("wide")}, {"accountIds", Commands.List("u32")}})
local Decision = Commands.Struct("FriendDecision", {{"playsOn", "u8"}})

return function(row)
    return Commands.Model(row, {
        sendsFor = MAHJONG,
        sends = {Open = {240, Stakes}, Enter = {242, Number}},
        receives = {Opened = {241, Table}, Entered = {243, Table}, Seated = {244, Seats}, OwnerDecided = {138, Decision}},
    })
end
