-- On his first way through the home, its panels and a level, a player never sees anything stale. It begins with the opening,
-- whatever lesson waits behind that.
local run = require("tests.runs.lib.run")
local player = require("tests.runs.lib.player")
local Doubt = require("tests.runs.lib.doubt")
math.randomseed(1)
run.Scene("LoginScene")
local first
run.Before("ScreenplayManager.StartScreenplay", function(_, name) first = first or name end)
Doubt(150)
player.PlayUntil(function() return Scenes.Active() == "ConstructGame" and Player().Info.Level > 1 and player.IsAtRest() end)
assert(first == "lobby_d1_0_openning", first)
