-- The player of ten years against a new one.
local run = require("tests.runs.lib.run")
local meter = require("bench.game.meter")

local Limit = 2

run.WithEvents = true
local start = meter.Start("ten years")
run.Home()
local save, upload = meter.Saves()
local new = {}
for figure in Files.ReadText(Paths.Persistent() .. "/new-player.txt"):gmatch("%S+") do table.insert(new, tonumber(figure)) end
for at, row in ipairs({ { "start", start }, { "save", save }, { "upload", upload } }) do
  local what, seconds = table.unpack(row)
  meter.Row(("%s after ten years, against a new player's"):format(what), seconds / new[at], Limit, "times",
    ("%.2f ms of the processor, %.2f"):format(seconds * 1000, new[at] * 1000))
end
