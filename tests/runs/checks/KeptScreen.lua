-- On his first way through the home, its panels and a level, a player never sees anything stale.
local run = require("tests.runs.lib.run")
local player = require("tests.runs.lib.player")
local Doubt = require("tests.runs.lib.doubt")
math.randomseed(1)
run.Scene("LoginScene")
Doubt(150)
player.PlayUntil(function() return Scenes.Active() == "ConstructGame" and Player().Info.Level > 1 and player.IsAtRest() end)
